import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { ComputerWake } from '../live/crewState';
import type { Translate } from '../text/createTranslation';

/** What there is to see of a bot's computer. */
type ScreenView =
  | { kind: 'live'; widthPx: number; heightPx: number }
  | { kind: 'starting' }
  | { kind: 'stopped' }
  /** There was no room for one more computer. */
  | { kind: 'capacity'; detail: string }
  | { kind: 'failed'; detail: string | null; reason: string | null };

function screenViewFromSandbox(computer: BotWithSandbox['sandbox']): ScreenView {
  switch (computer?.state) {
    case 'RUNNING':
      return { kind: 'live', widthPx: computer.widthPx, heightPx: computer.heightPx };
    case 'STARTING':
      return { kind: 'starting' };
    case 'UNHEALTHY':
    case 'ERROR':
      return { kind: 'failed', detail: null, reason: computer.lastError };
    case 'STOPPED':
    case undefined:
      return { kind: 'stopped' };
  }
}

/** The computer's own state, and over it how the person's attempt to wake it goes. */
export function screenCardView(
  computer: BotWithSandbox['sandbox'],
  wake: ComputerWake | undefined,
): ScreenView {
  const view = screenViewFromSandbox(computer);
  if (!wake || view.kind === 'live' || view.kind === 'starting') return view;
  switch (wake.kind) {
    case 'waking':
      return { kind: 'starting' };
    case 'capacity':
      return { kind: 'capacity', detail: wake.message };
    case 'failed':
      return { kind: 'failed', detail: wake.message, reason: null };
  }
}

export type PlaceholderView = Exclude<ScreenView, { kind: 'live' }>;

export function placeholderText(view: PlaceholderView, t: Translate): string {
  switch (view.kind) {
    case 'starting':
      return t('screen.screenCardState.wakingTheComputer');
    case 'stopped':
      return t('screen.screenCardState.thisComputerIsAsleep');
    case 'capacity':
      return view.detail;
    case 'failed':
      return view.detail ?? t('screen.screenCardState.machineFailed');
  }
}

/** What the button that starts the computer says; null while it is starting already. */
export function screenPlaceholderAction({ kind }: PlaceholderView, t: Translate): string | null {
  if (kind === 'starting') return null;
  return t(
    kind === 'stopped' ? 'screen.screenCardState.openComputer' : 'screen.screenCardState.tryAgain',
  );
}
