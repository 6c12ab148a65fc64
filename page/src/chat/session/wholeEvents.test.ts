import { expect, test } from 'vitest';
import { wholeEvents } from './wholeEvents';

test.each([
  ['events that are whole', ['id: 1\ndata: a\n\nid: 2\ndata: b\n\n'], ['1', '2']],
  ['an event in pieces', ['i', 'd: 1\r\nda', 'ta: a\r', '\n\r', '\n'], ['1']],
  ['long data that looks like an id', [`data: ${'x'.repeat(600)}id: 9\n\n`], []],
])('reports the ids of %s, and passes all of it on', async (_case, chunks, expected) => {
  const ids: string[] = [];
  const bytes = chunks.map((chunk) => new TextEncoder().encode(chunk));
  const body = new ReadableStream({
    pull(controller) {
      const next = bytes.shift();
      if (next) controller.enqueue(next);
      else controller.close();
    },
  });
  const events = wholeEvents(new Response(body), (id) => ids.push(id));
  expect(await events.text()).toBe(chunks.join('').replaceAll('\r', ''));
  expect(ids).toEqual(expected);
});
