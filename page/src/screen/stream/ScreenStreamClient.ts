import {
  type ScreenGrantResponse,
  type ScreenStreamClientMessage,
  type ScreenStreamServerMessage,
  ScreenStreamServerMessageSchema,
} from '@tovrane/shared/screen-stream';
import { isApiRequestError, isRetryableCode } from '../../api/apiFailure';
import { translate } from '../../text/translation';
import { screenStreamUrl } from './screenStreamUrl';

export type ScreenStreamEnding = { kind: 'not-running' } | { kind: 'lost'; message: string };

export interface ScreenStreamOptions {
  botId: string;
  quality: number;
  /** Asked before every connection, because a ticket opens one stream once. */
  grant(botId: string): Promise<ScreenGrantResponse>;
  orchestratorBaseUrl(): Promise<string | undefined>;
  /** What the screen's server says, as a view of the bytes that were received. */
  onRfb(bytes: Uint8Array): void;
  /** Before anything comes on a socket that takes the place of one that broke off. */
  onRestart(): void;
  /** Told once, when there is nothing left to try; never after `close`. */
  onEnded(ending: ScreenStreamEnding): void;
  webSocketFactory?: (url: string) => WebSocket;
}

const SCREEN_RETRY_DELAYS_MS = [250, 1000, 3000];
const SCREEN_RENEW_CLOSE_CODE = 1000;
const SCREEN_RENEW_CLOSE_REASON = 'renew screen grant';
const SCREEN_RENEW_MIN_OPEN_MS = 30_000;
const SOCKET_OPEN = 1;

/** Receives the picture of a bot's screen. What a person does there takes another road. */
export class ScreenStreamClient {
  readonly #options: ScreenStreamOptions;
  #quality: number;
  #socket: WebSocket | null = null;
  #openedAt: number | null = null;
  #retries = 0;
  #retryTimer: ReturnType<typeof setTimeout> | undefined;
  /** Why the server is about to close the socket. */
  #serverEnding: ScreenStreamEnding | null = null;
  #hasBrokenOff = false;
  #isOver = false;

  constructor(options: ScreenStreamOptions) {
    this.#options = options;
    this.#quality = options.quality;
  }

  start(): void {
    void this.#connect();
  }

  setQuality(quality: number): void {
    if (quality === this.#quality) return;
    this.#quality = quality;
    this.#send({ t: 'quality', quality });
  }

  close(): void {
    this.#isOver = true;
    clearTimeout(this.#retryTimer);
    const socket = this.#socket;
    this.#socket = null;
    socket?.close(1000, 'viewer closed');
  }

  async #connect(): Promise<void> {
    if (this.#isOver) return;
    const { botId, grant, orchestratorBaseUrl, webSocketFactory } = this.#options;
    try {
      const { endpoint, ticket } = await grant(botId);
      const baseUrl = await orchestratorBaseUrl();
      if (this.#isOver) return;
      const quality = this.#quality;
      const url = screenStreamUrl(endpoint, baseUrl, ticket, quality);
      this.#follow(webSocketFactory?.(url) ?? new WebSocket(url), quality);
    } catch (error) {
      if (!this.#isOver) this.#grantFailed(error);
    }
  }

  #grantFailed(error: unknown): void {
    const failure = isApiRequestError(error) ? error.failure : null;
    if (failure?.code === 'CONFLICT') {
      this.#retryOrEnd({ kind: 'not-running' });
    } else if (failure && !isRetryableCode(failure.code)) {
      this.#end({ kind: 'lost', message: failure.message });
    } else {
      this.#retryOrEnd(lost('screen.screenStreamClient.theDisplayCouldNotBe'));
    }
  }

  #follow(socket: WebSocket, openingQuality: number): void {
    socket.binaryType = 'arraybuffer';
    this.#socket = socket;
    this.#serverEnding = null;
    if (this.#hasBrokenOff) this.#options.onRestart();
    this.#hasBrokenOff = false;
    socket.addEventListener('open', () => {
      if (socket !== this.#socket) return;
      this.#openedAt = performance.now();
      if (this.#quality !== openingQuality) this.#send({ t: 'quality', quality: this.#quality });
    });
    socket.addEventListener('message', ({ data }) => {
      if (socket !== this.#socket) return;
      if (data instanceof ArrayBuffer) this.#options.onRfb(new Uint8Array(data));
      else if (typeof data === 'string') this.#receive(data);
    });
    socket.addEventListener('close', (event) => {
      if (socket === this.#socket) this.#closed(event);
    });
  }

  #receive(text: string): void {
    const message = readServerMessage(text);
    if (message?.t === 'mark') this.#send({ t: 'ack', seq: message.seq });
    if (message?.t === 'error') {
      this.#serverEnding =
        message.code === 'SCREEN_NOT_RUNNING'
          ? { kind: 'not-running' }
          : { kind: 'lost', message: message.message };
    }
  }

  #closed({ code, reason }: CloseEvent): void {
    const wasOpenFor = this.#openedAt === null ? 0 : performance.now() - this.#openedAt;
    const ending = this.#serverEnding;
    this.#socket = null;
    this.#openedAt = null;
    if (ending?.kind === 'lost') return this.#end(ending);

    // A server that renews at once, again and again, has to wait like any other.
    const hasLasted = wasOpenFor >= SCREEN_RENEW_MIN_OPEN_MS;
    if (hasLasted) this.#retries = 0;
    const isRenewal = code === SCREEN_RENEW_CLOSE_CODE && reason === SCREEN_RENEW_CLOSE_REASON;
    if (hasLasted && isRenewal && !ending) return this.start();
    this.#hasBrokenOff = true;
    this.#retryOrEnd(ending ?? lost('screen.screenStreamClient.theDisplayDisconnected'));
  }

  #retryOrEnd(ending: ScreenStreamEnding): void {
    const delay = SCREEN_RETRY_DELAYS_MS[this.#retries];
    if (delay === undefined) return this.#end(ending);
    this.#retries += 1;
    this.#retryTimer = setTimeout(() => this.start(), delay);
  }

  #end(ending: ScreenStreamEnding): void {
    this.#isOver = true;
    this.#options.onEnded(ending);
  }

  #send(message: ScreenStreamClientMessage): void {
    if (this.#socket?.readyState === SOCKET_OPEN) this.#socket.send(JSON.stringify(message));
  }
}

export function startScreenStreamClient(options: ScreenStreamOptions): ScreenStreamClient {
  const client = new ScreenStreamClient(options);
  client.start();
  return client;
}

const lost = (key: Parameters<typeof translate>[0]): ScreenStreamEnding => ({
  kind: 'lost',
  message: translate(key),
});

function readServerMessage(text: string): ScreenStreamServerMessage | undefined {
  try {
    return ScreenStreamServerMessageSchema.safeParse(JSON.parse(text)).data;
  } catch {
    return undefined;
  }
}
