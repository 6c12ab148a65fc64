/*
 * Keeps one seat per bot and moves it from the bot to a person and back. A person's request passes
 * through `ask`, which checks it, and `enter` makes the move: first draining, then human, then
 * back to the agent when the lease ends or is released. Each seat has one timer for its next move,
 * so setting a new one must cancel the old.
 */
import type { ScreenControlPayload } from '@tovrane/shared/seat-control';
import { Refusal } from '../http/refusal';

/** How long a bot still needs for its step. */
const DRAIN_MS = 1200;
const LEASE_MS = 30_000;

export interface Seat {
  mode: 'agent' | 'draining' | 'human';
  epoch: number;
  /** Nobody's while the bot has it. */
  visitor: string | null;
  /** When the step or the lease ends. */
  until: number;
  timer?: NodeJS.Timeout;
}

/** Who sits at each bot's computer. `changed` is told after every change. */
export function createSeats(changed: (botId: string, seat: Seat) => void) {
  const seats = new Map<string, Seat>();

  // Callers get the stored object itself, so they see later changes to it.
  function seatOf(botId: string): Seat {
    const seat = seats.get(botId) ?? { mode: 'agent', epoch: 0, visitor: null, until: 0 };
    seats.set(botId, seat);
    return seat;
  }

  function enter(botId: string, mode: Seat['mode'], visitor: string | null) {
    const seat = seatOf(botId);
    clearTimeout(seat.timer);
    // The epoch rises when a new visitor comes. Taking a free seat at epoch 0 makes it 1, draining
    // into human keeps 1, and taking it again after a release makes it 2.
    if (visitor !== null && visitor !== seat.visitor) seat.epoch += 1;
    Object.assign(seat, { mode, visitor });
    if (mode === 'draining') wait(botId, DRAIN_MS, () => enter(botId, 'human', visitor));
    if (mode === 'human') wait(botId, LEASE_MS, () => enter(botId, 'agent', null));
    // Told last, so that the new `until` is already set.
    changed(botId, seat);
  }

  function wait(botId: string, duration: number, then: () => void) {
    const seat = seatOf(botId);
    clearTimeout(seat.timer);
    seat.until = Date.now() + duration;
    seat.timer = setTimeout(then, duration).unref();
  }

  return {
    all: seats,
    of: seatOf,
    enter,
    ask({ botId, action, epoch }: ScreenControlPayload, visitor: string) {
      const seat = seatOf(botId);
      const isTheirs = seat.visitor === visitor;
      if (action === 'take') {
        if (seat.mode !== 'agent' && !isTheirs) {
          throw new Refusal(409, 'HUMAN_IN_CONTROL', 'Somebody else has the seat.');
        }
        // Taking a seat that one already has changes nothing.
        if (seat.mode === 'agent') enter(botId, 'draining', visitor);
        return;
      }
      if (!isTheirs) throw new Refusal(409, 'NOT_CONTROLLER', 'The seat is not yours.');
      if (epoch !== seat.epoch) throw new Refusal(409, 'STALE_EPOCH', 'That was an earlier turn.');
      if (action === 'release') enter(botId, 'agent', null);
      else if (seat.mode === 'human') {
        // The lease starts anew from now.
        wait(botId, LEASE_MS, () => enter(botId, 'agent', null));
      }
    },
  };
}
