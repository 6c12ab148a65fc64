import { RFB_KEY_EVENT, RFB_POINTER_EVENT } from '../stream/LocalRfbEndpoint';

export function rfbKeyEvent(isDown: boolean, keysym: number): Uint8Array {
  const message = Uint8Array.of(RFB_KEY_EVENT, isDown ? 1 : 0, 0, 0, 0, 0, 0, 0);
  new DataView(message.buffer).setUint32(4, keysym);
  return message;
}

export const rfbPointerEvent = (buttons: number, x: number, y: number): Uint8Array =>
  Uint8Array.of(RFB_POINTER_EVENT, buttons, x >> 8, x, y >> 8, y);

/** What a person holds down on a bot's computer, and how to let go of it. */
export class HeldInputTracker {
  readonly #keys = new Set<number>();
  #pointer: { x: number; y: number } | null = null;

  /** Takes note of a message that has reached the computer. */
  observe(message: Uint8Array): void {
    const view = new DataView(message.buffer, message.byteOffset, message.length);
    const isDown = message[1] !== 0;
    if (message[0] === RFB_KEY_EVENT && message.length === 8) {
      const keysym = view.getUint32(4);
      if (isDown) this.#keys.add(keysym);
      else this.#keys.delete(keysym);
    } else if (message[0] === RFB_POINTER_EVENT && message.length === 6) {
      this.#pointer = isDown ? { x: view.getUint16(2), y: view.getUint16(4) } : null;
    }
  }

  /** The messages that let go of everything, in order. It is forgotten here. */
  release(): Uint8Array[] {
    const pointer = this.#pointer ? [rfbPointerEvent(0, this.#pointer.x, this.#pointer.y)] : [];
    const keys = [...this.#keys].toReversed().map((keysym) => rfbKeyEvent(false, keysym));
    this.#pointer = null;
    this.#keys.clear();
    return [...pointer, ...keys];
  }
}
