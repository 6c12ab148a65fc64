// The socket on which pages learn what changed.
import {
  type ClientEventSchemas,
  type ClientEventType,
  ClientFrameSchema,
  type ServerEventSchemas,
  type ServerEventType,
  ServerFrameSchema,
  WIRE_VERSION,
} from '@tovrane/shared/ws';
import type { z } from '@tovrane/shared/zod';
import { randomUUID } from 'node:crypto';
import type { WebSocket } from 'ws';
import type { Wire } from '../wire/wire';
import type { SocketRoute } from './upgrades';

/** Tells every open page. The bot is taken from the payload wherever that names one. */
export type Announce = <Type extends ServerEventType>(
  type: Type,
  payload: z.infer<(typeof ServerEventSchemas)[Type]>,
  botId?: string,
) => void;

/** One open page. Several may be the same visitor's. */
export interface Page {
  /** Their session's token. */
  visitor: string;
  /** Tells this page alone. */
  tell: Announce;
}

/** What areas do about the frames that pages send. */
export type FrameHandlers = {
  [Type in ClientEventType]?: (
    payload: z.infer<(typeof ClientEventSchemas)[Type]>,
    page: Page,
  ) => void;
};

/** For areas that tell pages apart. */
export interface PageHandlers {
  joined?(page: Page): void;
  left?(page: Page): void;
  /** A binary message: a person's hands on a bot's screen. */
  hands?(message: Uint8Array, page: Page): void;
}

export interface SocketSwitches {
  /** Sends any frame to every open page. */
  push: Announce;
  /** Sends a frame as an orchestrator writes it that is newer than the page. */
  pushNewerVersion(): void;
  /** Ends every open connection, as a restart does. */
  drop(): void;
  /** Lets nobody in until it is called with false. */
  refuse(on: boolean): void;
  /** Keeps connections open and says nothing on them. What happens meanwhile is never told. */
  silence(on: boolean): void;
}

interface Parts {
  wire: Wire;
  isSignedIn(token: string): boolean;
  areas(): readonly { frames?: FrameHandlers; pages?: PageHandlers }[];
}

export function createAppSocket({ wire, isSignedIn, areas }: Parts) {
  const pages = new Set<WebSocket>();
  let refusing = false;
  let silent = false;

  function pushText(text: string) {
    if (silent) return;
    for (const page of pages) page.send(text);
  }

  const written =
    (push: (text: string) => void): Announce =>
    (type, payload, botId = botNamedIn(payload)) => {
      const frame = wire.outgoing(type, ServerFrameSchema, envelope(type, payload, botId));
      if (wire.hasOtherWords)
        push(JSON.stringify({ ...envelope(type, {}), type: 'weather.changed' }));
      push(JSON.stringify({ ...(frame as object), wireVersion: WIRE_VERSION }));
    };
  const announce = written(pushText);

  function receive(text: string, page: Page) {
    const frame = ClientFrameSchema.parse(JSON.parse(text));
    for (const { frames } of areas()) {
      const handle = frames?.[frame.type] as ((payload: unknown, page: Page) => void) | undefined;
      handle?.(frame.payload, page);
    }
  }

  const route: SocketRoute = {
    path: '/ws',
    refusal: (url) => {
      if (refusing) return 503;
      return isSignedIn(url.searchParams.get('token') ?? '') ? undefined : 401;
    },
    connect(socket, url) {
      const page: Page = {
        visitor: url.searchParams.get('token') ?? '',
        tell: written((text) => silent || socket.send(text)),
      };
      pages.add(socket);
      for (const area of areas()) area.pages?.joined?.(page);
      socket.on('close', () => {
        pages.delete(socket);
        for (const area of areas()) area.pages?.left?.(page);
      });
      socket.on('message', (data, isBinary) => {
        try {
          if (!isBinary) return receive(data.toString(), page);
          for (const area of areas()) area.pages?.hands?.(data as Buffer, page);
        } catch (error) {
          console.error('A page sent a frame that it should have kept to itself.', error);
        }
      });
    },
  };

  const switches: SocketSwitches = {
    push: announce,
    pushNewerVersion() {
      const frame = envelope('error', { code: 'FROM_THE_FUTURE', message: '' });
      pushText(JSON.stringify({ ...frame, wireVersion: WIRE_VERSION + 1 }));
    },
    drop() {
      for (const page of pages) page.terminate();
    },
    refuse(on) {
      refusing = on;
    },
    silence(on) {
      silent = on;
    },
  };

  return { route, announce, switches };
}

function envelope(type: ServerEventType, payload: unknown, botId?: string) {
  return { id: randomUUID(), type, botId, ts: Date.now(), payload };
}

const botNamedIn = (payload: object) =>
  'botId' in payload && typeof payload.botId === 'string' ? payload.botId : undefined;
