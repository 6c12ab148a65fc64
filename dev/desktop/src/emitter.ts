/*
 * Adds event types to Node's emitter and makes events that a listener can refuse. Listeners run
 * before emit returns, so the sender can read their decision right after it.
 */
import { EventEmitter } from 'node:events';
import type { CancellableEvent, Emitting } from './api';

interface Emits<Events> {
  emit<Name extends keyof Events>(
    event: Name,
    ...values: Events[Name] extends unknown[] ? Events[Name] : never
  ): boolean;
}

/** Node's own emitter, to extend, knowing its events. */
export const emitterOf = <Events>() =>
  EventEmitter as unknown as new () => Emitting<Events> & Emits<Events>;

export function cancellable<Details extends object>(details: Details): CancellableEvent & Details {
  let defaultPrevented = false;
  return {
    ...details,
    preventDefault: () => void (defaultPrevented = true),
    // A getter, because a plain property would keep the false it began with.
    get defaultPrevented() {
      return defaultPrevented;
    },
  };
}
