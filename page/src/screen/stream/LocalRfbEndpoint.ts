// The viewer expects a VNC server at the other end of a WebSocket. The screen's stream
// has only the picture, so this plays the server: it agrees on the protocol with the
// viewer, hands it the stream, and keeps what the viewer says out of the stream.

interface LocalRfbEndpointOptions {
  widthPx: number;
  heightPx: number;
  name?: string;
  onProtocolError?(message: string): void;
  /** A copy of each message that tells of a key or of the pointer. */
  onInput?(message: Uint8Array): void;
}

export const RFB_PROTOCOL_VERSION = new TextEncoder().encode('RFB 003.008\n');
const RFB_SECURITY_NONE = 1;
export const RFB_KEY_EVENT = 4;
export const RFB_POINTER_EVENT = 5;

/** 32 bits for a pixel: a byte each for red, green and blue, and one that says nothing. */
const RFB_PIXEL_FORMAT = [32, 24, 0, 1, 0, 255, 0, 255, 0, 255, 0, 8, 16, 0, 0, 0];

const RFB_CLIENT_MESSAGE_LENGTHS: Record<number, number> = {
  0: 20, // the pixel format that it would like
  3: 10, // it asks for a picture
  [RFB_KEY_EVENT]: 8,
  [RFB_POINTER_EVENT]: 6,
};
const RFB_SET_ENCODINGS = 2;
const RFB_CLIENT_CUT_TEXT = 6;

type Phase = 'idle' | 'version' | 'security' | 'clientInit' | 'streaming' | 'closed';

export class LocalRfbEndpoint {
  // What the viewer looks for on a WebSocket.
  binaryType = 'arraybuffer';
  protocol = '';
  onopen: (() => void) | null = null;
  onmessage: ((event: { data: ArrayBuffer }) => void) | null = null;
  onerror: ((error: Error) => void) | null = null;
  onclose: ((event: { code: number; reason: string }) => void) | null = null;

  readonly #options: LocalRfbEndpointOptions;
  #phase: Phase = 'idle';
  #inbound = new Uint8Array();
  #outbox: Uint8Array[] = [];

  constructor(options: LocalRfbEndpointOptions) {
    this.#options = options;
  }

  get readyState(): number {
    if (this.#phase === 'idle') return 0;
    return this.#phase === 'closed' ? 3 : 1;
  }

  get isStreaming(): boolean {
    return this.#phase === 'streaming';
  }

  /** Begins once the viewer is attached. */
  start(): void {
    if (this.#phase !== 'idle') return;
    this.#phase = 'version';
    this.onopen?.();
    this.#post(RFB_PROTOCOL_VERSION);
  }

  /** Gives the viewer a piece of the stream. */
  deliver(chunk: Uint8Array): void {
    if (this.isStreaming) this.#post(chunk);
  }

  send(data: ArrayBuffer | ArrayBufferView): void {
    if (this.#phase === 'closed') return;
    const bytes = ArrayBuffer.isView(data)
      ? new Uint8Array(data.buffer, data.byteOffset, data.byteLength)
      : new Uint8Array(data);
    const inbound = new Uint8Array(this.#inbound.length + bytes.length);
    inbound.set(this.#inbound);
    inbound.set(bytes, this.#inbound.length);
    this.#inbound = inbound;

    for (let length = this.#step(); length > 0; length = this.#step()) {
      this.#inbound = this.#inbound.subarray(length);
    }
  }

  close(): void {
    if (this.#phase === 'closed') return;
    this.#phase = 'closed';
    this.#inbound = new Uint8Array();
    this.#outbox = [];
    this.onclose?.({ code: 1000, reason: 'viewer closed' });
  }

  /** Answers what the viewer sent first, and tells how much that was; 0 while it is not whole. */
  #step(): number {
    const inbound = this.#inbound;
    if (inbound.length === 0) return 0;
    switch (this.#phase) {
      case 'version':
        if (inbound.length < RFB_PROTOCOL_VERSION.length) return 0;
        this.#phase = 'security';
        this.#post(Uint8Array.of(1, RFB_SECURITY_NONE));
        return RFB_PROTOCOL_VERSION.length;
      case 'security':
        if (inbound[0] !== RFB_SECURITY_NONE) {
          return this.#fail(`the viewer chose security type ${inbound[0]}, only None is offered`);
        }
        this.#phase = 'clientInit';
        this.#post(new Uint8Array(4));
        return 1;
      case 'clientInit':
        this.#phase = 'streaming';
        this.#post(serverInit(this.#options));
        return 1;
      case 'streaming':
        return this.#clientMessage(inbound);
      case 'idle':
      case 'closed':
        return 0;
    }
  }

  #clientMessage(inbound: Uint8Array): number {
    const type = inbound[0]!;
    const length = clientMessageLength(type, inbound);
    if (length === 'unknown') return this.#fail(`unsupported RFB client message type ${type}`);
    if (inbound.length < length) return 0;
    if (type === RFB_KEY_EVENT || type === RFB_POINTER_EVENT) {
      this.#options.onInput?.(inbound.slice(0, length));
    }
    return length;
  }

  #fail(message: string): 0 {
    this.#options.onProtocolError?.(message);
    this.onerror?.(new Error(message));
    this.close();
    return 0;
  }

  /** Never answers the viewer while it is still speaking. */
  #post(chunk: Uint8Array): void {
    if (this.#outbox.push(chunk) === 1) queueMicrotask(() => this.#drain());
  }

  #drain(): void {
    for (const chunk of this.#outbox) {
      if (this.#phase === 'closed') break;
      try {
        this.onmessage?.({ data: chunk.slice().buffer });
      } catch (error) {
        // A viewer that trips over a broken picture would stand still for good.
        this.#fail(String(error));
      }
    }
    this.#outbox = [];
  }
}

/** Infinite as long as too little of the message is there to tell. */
function clientMessageLength(type: number, inbound: Uint8Array): number | 'unknown' {
  const view = new DataView(inbound.buffer, inbound.byteOffset, inbound.length);
  switch (type) {
    case RFB_SET_ENCODINGS:
      return inbound.length < 4 ? Infinity : 4 + 4 * view.getUint16(2);
    case RFB_CLIENT_CUT_TEXT:
      return inbound.length < 8 ? Infinity : 8 + view.getUint32(4);
    default:
      return RFB_CLIENT_MESSAGE_LENGTHS[type] ?? 'unknown';
  }
}

function serverInit({ widthPx, heightPx, name = 'tovrane sandbox' }: LocalRfbEndpointOptions) {
  const nameBytes = new TextEncoder().encode(name);
  const message = new Uint8Array(24 + nameBytes.length);
  const view = new DataView(message.buffer);
  view.setUint16(0, widthPx);
  view.setUint16(2, heightPx);
  message.set(RFB_PIXEL_FORMAT, 4);
  view.setUint32(20, nameBytes.length);
  message.set(nameBytes, 24);
  return message;
}

/** Whether a piece of the stream begins with a picture, or a part of one. */
export const isFramebufferUpdate = (chunk: Uint8Array): boolean =>
  chunk.length >= 4 && chunk[0] === 0 && (chunk[2] !== 0 || chunk[3] !== 0);
