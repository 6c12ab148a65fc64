// The line between people and their orchestrator, as it is outside a test: all that comes is
// late, much of it crosses, some of it breaks. The same seed makes the same things happen.
import { ReadableStream } from 'node:stream/web';
import { setTimeout as wait } from 'node:timers/promises';
import type { WebSocket } from 'ws';
import { Refusal } from '../http/refusal';
import { chanceOf } from './chance';

const LATEST_MS = 300;
/** Frames on the app's socket until it drops. Seconds would be more of them on a quick computer. */
const LONGEST_LIFE = 100;
/** Of the pieces of a bot's answer, those that are the last to arrive. */
const BREAKS = 0.01;

/** Whether whatever is read on that line is refused the first time, but for the session. */
export const refusesReadings = (seed: number): boolean => seed % 3 === 0;

export type RoughLine = ReturnType<typeof createRoughLine>;

export function createRoughLine(seed: number) {
  const times = new Map<string, number>();

  /** Each thing has its own row of them, since what happens beside it comes in any order. */
  function chance(thing: string): number {
    const time = (times.get(thing) ?? 0) + 1;
    times.set(thing, time);
    return chanceOf(seed, thing, time);
  }

  const lateness = (thing: string) => wait(chance(thing) * LATEST_MS);

  async function* inPieces(body: AsyncIterable<Uint8Array>, breaks: boolean) {
    for await (const chunk of body) {
      const cut = Math.floor(chance('cut') * chunk.length);
      yield chunk.subarray(0, cut);
      if (breaks && chance('break') < BREAKS) return;
      await wait(chance('piece') * 10);
      yield chunk.subarray(cut);
    }
  }

  /** Lets one thing after the other happen, each late. */
  function createQueue(thing: string) {
    let before = Promise.resolve();
    return (act: () => void) => {
      const late = lateness(thing);
      before = before.then(() => late).then(act);
    };
  }

  return {
    /** Answers late. */
    async answer(route: string, act: () => Promise<Response | undefined>) {
      const isRefused = refusesReadings(seed) && /^GET (?!\/auth)/.test(route) && !times.has(route);
      const late = lateness(route);
      if (isRefused) {
        await late;
        throw new Refusal(503, 'UNAVAILABLE', 'Refused by the rough line.');
      }
      const response = await act().finally(() => late);
      if (!response?.body) return response;
      // Who joins a run again may do so only a few times.
      const breaks = route === 'POST /bots/:id/chat';
      const body = inPieces(response.body as ReadableStream<Uint8Array>, breaks);
      return new Response(ReadableStream.from(body) as RequestInit['body'], response);
    },
    /** Delivers late what both ends say on a socket, in its order. The app's drops now and then. */
    roughen(socket: WebSocket, path: string): void {
      let life = path === '/ws' ? Math.ceil(chance(`${path} ends`) * LONGEST_LIFE) : Infinity;
      const told = createQueue(path);
      const heard = createQueue(`${path} heard`);
      const send = socket.send.bind(socket) as (data: string) => void;
      const close = socket.close.bind(socket);
      const emit = socket.emit.bind(socket);
      socket.send = (data: unknown) =>
        told(() => {
          life -= 1;
          if (life > 0) send(data as string);
          else socket.terminate();
        });
      socket.close = (code, reason) => told(() => close(code, reason));
      socket.emit = (event: string, ...given: unknown[]) => {
        if (event !== 'message' && event !== 'close') return emit(event, ...given);
        heard(() => emit(event, ...given));
        return true;
      };
    },
  };
}
