/** For tests: a socket whose other end is the test. */
export class FakeSocket extends EventTarget implements Partial<WebSocket> {
  readonly url: string;
  binaryType: BinaryType = 'blob';
  readyState: WebSocket['readyState'] = 0;
  readonly sent: unknown[] = [];
  closedWith: unknown[] | null = null;

  constructor(url: string) {
    super();
    this.url = url;
  }

  get sentFrames(): unknown[] {
    return this.sent.map((message) => JSON.parse(String(message)));
  }

  send(message: unknown): void {
    this.sent.push(message);
  }

  close(...reason: unknown[]): void {
    this.closedWith = reason;
    this.readyState = 3;
  }

  open(): void {
    this.readyState = 1;
    this.dispatchEvent(new Event('open'));
  }

  drop(): void {
    this.readyState = 3;
    this.dispatchEvent(new Event('close'));
  }

  receive(frame: unknown): void {
    this.receiveRaw(JSON.stringify(frame));
  }

  receiveRaw(data: unknown): void {
    this.dispatchEvent(new MessageEvent('message', { data }));
  }
}

let frames = 0;

export function frame(type: string, payload: object, botId?: string) {
  frames += 1;
  const id = `00000000-0000-4000-8000-${String(frames).padStart(12, '0')}`;
  return { id, type, ...(botId && { botId }), ts: 1, payload };
}
