import type { BaseEvent } from '@ag-ui/core';
import { dequal } from 'dequal';
import { lastValueFrom, toArray } from 'rxjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { runEvents } from './runEvents';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const EVENTS = [
  { type: 'RUN_STARTED' },
  ...['Thinking', ' …\n\n', 'id: 7'].map((delta) => ({ type: 'TEXT_MESSAGE_CONTENT', delta })),
  { type: 'RUN_FINISHED' },
];

test.each([
  { hasIds: true, lineEnd: '\n' },
  { hasIds: true, lineEnd: '\r\n' },
  { hasIds: false, lineEnd: '\n' },
  { hasIds: false, lineEnd: '\r\n' },
])('a run that is cut at any byte is read as it was sent: %o', async ({ hasIds, lineEnd }) => {
  const frames = EVENTS.map((event, index) => {
    const id = hasIds ? `id: ${index + 1}${lineEnd}` : '';
    return `${id}data: ${JSON.stringify(event)}${lineEnd}${lineEnd}`;
  });
  const whole = new TextEncoder().encode(frames.join(''));
  const readCutAt = (length: number): Promise<BaseEvent[]> =>
    lastValueFrom(
      runEvents({
        response: new Response(whole.slice(0, length)),
        rejoin: async (offset) => new Response(frames.slice(Math.max(0, Number(offset))).join('')),
        signal: new AbortController().signal,
      }).pipe(toArray()),
    );
  const readings = Promise.all([...whole.keys()].map(readCutAt));
  await vi.advanceTimersByTimeAsync(1000);
  const damaged = (await readings).findIndex((events) => !dequal(events, EVENTS));
  expect(damaged).toBe(-1);
});

test('words in a binary event are not taken for the place to go on from', async () => {
  const rejoin = vi.fn<(offset: string) => Promise<Response>>(async () => new Response());
  const headers = { 'content-type': 'application/vnd.ag-ui.event+proto' };
  const reading = lastValueFrom(
    runEvents({
      response: new Response('\nid: 7\n\n', { headers }),
      rejoin,
      signal: new AbortController().signal,
    }),
  ).catch(() => {});
  await vi.advanceTimersByTimeAsync(2000);
  await reading;
  expect(rejoin).toHaveBeenCalledWith('-1');
});
