import type { CredentialBag } from '@tovrane/shared/bridge';
import {
  ClientFrameSchema,
  parseServerFrame,
  type ClientFrame,
  type ServerFrame,
} from '@tovrane/shared/ws';
import { createStore, type Store } from '../store/store';
import type { MessageKey, MessageValues } from '../text/messages';
import { translate } from '../text/translation';
import { liveSocketUrl } from './liveSocketUrl';
import { screenInputFrame } from './screenInputFrame';

export interface LiveConnectionState {
  status: 'disconnected' | 'connecting' | 'reconnecting' | 'connected';
  /** Failed connections since the last one that held. */
  attempt: number;
  retryDelayMs: number | null;
}

interface LiveConnectionError {
  code: 'PROTOCOL_ERROR' | 'NETWORK_ERROR' | 'CONFIGURATION_ERROR' | 'UNSUPPORTED_WIRE_VERSION';
  message: string;
}

export interface WsClientOptions {
  /** Asked before each attempt, so that a new sign-in counts from the next one on. */
  tokenProvider: () => Promise<CredentialBag>;
  onFrame: (frame: ServerFrame) => void;
  onError: (error: LiveConnectionError) => void;
  webSocketFactory?: (url: string) => WebSocket;
  /** Settles after the delay, or as soon as the signal aborts. */
  wait?: (delayMs: number, signal?: AbortSignal) => Promise<void>;
}

const OFFLINE: LiveConnectionState = { status: 'disconnected', attempt: 0, retryDelayMs: null };

/** The page's one socket to the orchestrator, opened again for as long as it is started. */
export class WsClient {
  readonly #options: WsClientOptions;
  readonly #connection = createStore(OFFLINE);
  /** Aborted by `stop`, after which nothing of that start counts any more. */
  #started: AbortController | null = null;
  #socket: WebSocket | null = null;
  /** Which screens this window controls, by bot; true only for as long as the socket lives. */
  readonly #seatEpochs = new Map<string, number>();

  constructor(options: WsClientOptions) {
    this.#options = options;
  }

  get connection(): Store<LiveConnectionState> {
    return this.#connection;
  }

  start(): void {
    if (this.#started) return;
    this.#started = new AbortController();
    void this.#stayConnected(this.#started.signal);
  }

  stop(): void {
    this.#started?.abort();
    this.#started = null;
    const socket = this.#socket;
    this.#forgetSocket();
    socket?.close(1000, 'Client stopped');
    this.#connection.set(OFFLINE);
  }

  send(frame: ClientFrame): boolean {
    const valid = ClientFrameSchema.safeParse(frame);
    if (!valid.success) {
      return this.#fail('PROTOCOL_ERROR', 'connection.wsClient.refusedToSendAnInvalid');
    }
    return this.#transmit(JSON.stringify(valid.data));
  }

  /** Reaches the screen only while this window controls it. */
  sendScreenInput(botId: string, rfb: Uint8Array): boolean {
    const epoch = this.#seatEpochs.get(botId);
    if (epoch === undefined) return false;
    let message;
    try {
      message = screenInputFrame(botId, epoch, rfb);
    } catch {
      return this.#fail('PROTOCOL_ERROR', 'connection.wsClient.refusedToSendAnInvalid2');
    }
    return this.#transmit(message);
  }

  async #stayConnected(signal: AbortSignal): Promise<void> {
    const {
      tokenProvider,
      webSocketFactory = defaultWebSocketFactory,
      wait = waitFor,
    } = this.#options;
    this.#connection.set({ status: 'connecting', attempt: 0, retryDelayMs: null });
    let attempt = 0;
    while (!signal.aborted) {
      try {
        const credentials = await tokenProvider();
        if (signal.aborted) return;
        const url = this.#addressOf(credentials);
        if (url === null) return this.stop();
        const hasOpened = await this.#hold(webSocketFactory(url));
        if (hasOpened) attempt = 0;
      } catch {
        if (!signal.aborted)
          this.#fail('NETWORK_ERROR', 'connection.wsClient.theLiveConnectionFailed');
      }
      if (signal.aborted) return;
      const retryDelayMs = reconnectDelayMs(attempt);
      attempt += 1;
      this.#connection.set({ status: 'reconnecting', attempt, retryDelayMs });
      await wait(retryDelayMs, signal);
    }
  }

  #addressOf(credentials: CredentialBag): string | null {
    const baseUrl = credentials.orchestratorBaseUrl?.trim();
    const token = credentials.orchestratorToken?.trim();
    if (!baseUrl || !token) {
      this.#fail('CONFIGURATION_ERROR', 'connection.wsClient.thisAppIsNotSigned');
      return null;
    }
    const url = liveSocketUrl(baseUrl, token);
    if (!url) this.#fail('CONFIGURATION_ERROR', 'connection.wsClient.theServerAddressInSettings');
    return url;
  }

  /** Settles once the socket has closed, with whether it had ever opened. */
  #hold(socket: WebSocket): Promise<boolean> {
    this.#socket = socket;
    socket.binaryType = 'arraybuffer';
    return new Promise((resolve) => {
      let hasOpened = false;
      const react = (event: Event) => {
        if (socket !== this.#socket) return; // stopped since
        if (event.type === 'open') {
          hasOpened = true;
          this.#connection.set({ status: 'connected', attempt: 0, retryDelayMs: null });
        } else if (event.type === 'message') {
          this.#receive((event as MessageEvent).data);
        } else if (event.type === 'error') {
          this.#fail('NETWORK_ERROR', 'connection.wsClient.theLiveConnectionFailed');
        } else {
          this.#forgetSocket();
          resolve(hasOpened);
        }
      };
      for (const type of ['open', 'message', 'error', 'close']) {
        socket.addEventListener(type, react);
      }
    });
  }

  #receive(data: unknown): void {
    const result = parseServerFrame(decoded(data));
    if (result.ok) {
      this.#noteSeat(result.frame);
      this.#options.onFrame(result.frame);
    } else if (result.reason === 'unsupported-version') {
      this.#fail('UNSUPPORTED_WIRE_VERSION', 'connection.wsClient.unsupportedWireVersion', {
        version: String(result.wireVersion),
        supported: String(result.supported),
      });
    } else {
      this.#fail('PROTOCOL_ERROR', 'connection.wsClient.receivedAnInvalidServerEvent');
    }
  }

  #noteSeat(frame: ServerFrame): void {
    if (frame.type !== 'screen.control.state') return;
    const { botId, mode, holder, epoch } = frame.payload;
    if (mode === 'human' && holder === 'self') this.#seatEpochs.set(botId, epoch);
    else this.#seatEpochs.delete(botId);
  }

  #transmit(message: string | Uint8Array<ArrayBuffer>): boolean {
    if (this.#socket?.readyState !== 1) return false;
    try {
      this.#socket.send(message);
      return true;
    } catch {
      return this.#fail('NETWORK_ERROR', 'connection.wsClient.theLiveConnectionFailed');
    }
  }

  #forgetSocket(): void {
    this.#socket = null;
    this.#seatEpochs.clear();
  }

  #fail(code: LiveConnectionError['code'], key: MessageKey, values?: MessageValues): false {
    this.#options.onError({ code, message: translate(key, values) });
    return false;
  }
}

const RECONNECT_BASE_MS = 1000;
const RECONNECT_MAX_MS = 30_000;

/** 1, 2, 4, 8 and 16 seconds, then every 30. */
export const reconnectDelayMs = (attempt: number) =>
  Math.min(RECONNECT_MAX_MS, RECONNECT_BASE_MS * 2 ** attempt);

const defaultWebSocketFactory = (url: string) => new WebSocket(url);

function decoded(data: unknown): unknown {
  if (typeof data !== 'string') return undefined;
  try {
    return JSON.parse(data);
  } catch {
    return undefined;
  }
}

export function waitFor(delayMs: number, signal?: AbortSignal): Promise<void> {
  return new Promise((resolve) => {
    const end = () => {
      clearTimeout(timer);
      signal?.removeEventListener('abort', end);
      resolve();
    };
    const timer = setTimeout(end, delayMs);
    signal?.addEventListener('abort', end);
  });
}
