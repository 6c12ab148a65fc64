import { RFB_POINTER_EVENT } from '../stream/LocalRfbEndpoint';
import { HeldInputTracker } from './HeldInputTracker';

export type ScreenInput = ReturnType<typeof createScreenInput>;

/**
 * A person's hands on a bot's computer. `send` tells whether a message went out, and `onPress` hears
 * of each key and button that goes down there.
 */
export function createScreenInput(send: (message: Uint8Array) => boolean, onPress: () => void) {
  const held = new HeldInputTracker();
  /** Keys that are still down because the connection was gone when they were let go. */
  let owed: Uint8Array[] = [];

  return {
    pass(message: Uint8Array): void {
      if (!send(message)) return;
      held.observe(message);
      const isDown = message[1] !== 0;
      if (isDown) onPress();
    },
    /** Lets go of everything. Tells whether a mouse button was among it. */
    releaseHeldInput(): boolean {
      const releases = held.release();
      owed = [...owed, ...releases].filter((message) => !send(message));
      return releases.some(([type]) => type === RFB_POINTER_EVENT);
    },
    /** Makes up for what could not be let go, now that the person is in control again. */
    catchUp(): void {
      owed = owed.filter((message) => !send(message));
    },
  };
}
