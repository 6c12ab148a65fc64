// Chromium's debugging protocol over a pair of pipes. Never over a port, which
// would hand every window to any program on the computer.
import { EventEmitter } from 'node:events';
import type { Readable, Writable } from 'node:stream';
import type { CDPSession } from 'playwright-core';

/** What one page, or the browser itself, is told and tells. */
export type Session = Pick<CDPSession, 'send' | 'on' | 'off'>;

/**
 * A request has an id and a method, its answer the same id with a result or an error, and an event
 * a method without an id.
 */
export interface Message {
  id?: number;
  sessionId?: string;
  method?: string;
  params?: unknown;
  result?: unknown;
  error?: { message: string };
}

export interface Connection {
  browser: Session;
  session(id: string): Session;
  /** Lets one more program speak to the browser, with sessions of its own. */
  admit(receive: (message: Message) => void): Promise<(message: Message) => void>;
}

export function createConnection(fromBrowser: Readable, toBrowser: Writable): Connection {
  // The browser's own session is kept under undefined, since its messages carry no sessionId.
  const sessions = new Map<string | undefined, EventEmitter & Session>();
  const waiting = new Map<number, (answer: Message) => void>();
  const guests: ((message: Message) => boolean)[] = [];
  let lastId = 0;
  let unread = '';

  // Keeps a character whole when its bytes arrive in two chunks.
  fromBrowser.setEncoding('utf8');
  fromBrowser.on('data', (text: string) => {
    // Each message ends with a zero character, but a chunk can stop anywhere. The last piece waits
    // for the rest: "A\0B" delivers A and keeps B, "A\0" keeps nothing.
    const messages = (unread + text).split('\0');
    unread = messages.pop() ?? '';
    for (const message of messages) receive(JSON.parse(message));
  });
  // A browser that ends takes its pipes along; its windows learn it from the process.
  fromBrowser.on('error', () => {});
  toBrowser.on('error', () => {});

  function receive(message: Message): void {
    // Guests come first, because they number their requests themselves: an answer meant for one
    // could carry an id that is waiting here too.
    if (guests.some((guest) => guest(message))) return;
    if (message.id === undefined) {
      sessions.get(message.sessionId)?.emit(message.method ?? '', message.params);
      return;
    }
    waiting.get(message.id)?.(message);
    waiting.delete(message.id);
  }

  const write = (message: Message): void => {
    toBrowser.write(`${JSON.stringify(message)}\0`);
  };

  function session(sessionId?: string): Session {
    // One emitter for each id, so that everyone who asks for a session shares its listeners.
    const known = sessions.get(sessionId);
    if (known) return known;
    const send = (method: string, params?: object) =>
      new Promise((resolve, reject) => {
        const id = ++lastId;
        waiting.set(id, ({ result, error }) =>
          error ? reject(new Error(`${method}: ${error.message}`)) : resolve(result),
        );
        write({ id, sessionId, method, params: params ?? {} });
      });
    const created = Object.assign(new EventEmitter(), { send }) as unknown as EventEmitter &
      Session;
    sessions.set(sessionId, created);
    return created;
  }

  const browser = session();
  browser.on('Target.detachedFromTarget', ({ sessionId }) => sessions.delete(sessionId));

  async function admit(
    receiveGuest: (message: Message) => void,
  ): Promise<(message: Message) => void> {
    const { sessionId: root } = await browser.send('Target.attachToBrowserTarget');
    const own = new Set([root]);
    guests.push((message) => {
      if (message.sessionId === undefined || !own.has(message.sessionId)) return false;
      if (message.method === 'Target.attachedToTarget') {
        // Sessions opened from a guest's session belong to the guest too, and are noted before
        // their own messages arrive.
        own.add((message.params as { sessionId: string }).sessionId);
      }
      // The guest takes its root session for the browser itself: the id is removed on the way in
      // and put back on the way out. Ids of other sessions pass unchanged.
      const sessionId = message.sessionId === root ? undefined : message.sessionId;
      receiveGuest({ ...message, sessionId });
      return true;
    });
    return (message) => write({ ...message, sessionId: message.sessionId ?? root });
  }

  return { browser, session, admit };
}
