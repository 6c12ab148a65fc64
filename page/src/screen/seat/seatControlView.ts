import type { ScreenControlStatePayload } from '@tovrane/shared/seat-control';

/** Who sits at a bot's computer, from where this person stands. */
export type SeatControlView =
  | { kind: 'available' }
  /** The bot finishes its step first. */
  | { kind: 'taking'; epoch: number }
  | { kind: 'driving'; epoch: number }
  /** By somebody else. */
  | { kind: 'taken' };

export function seatControlView(state: ScreenControlStatePayload | undefined): SeatControlView {
  if (!state || state.mode === 'agent') return { kind: 'available' };
  if (state.holder === 'other') return { kind: 'taken' };
  return { kind: state.mode === 'human' ? 'driving' : 'taking', epoch: state.epoch };
}

export const seatEpoch = (view: SeatControlView): number | null =>
  'epoch' in view ? view.epoch : null;
