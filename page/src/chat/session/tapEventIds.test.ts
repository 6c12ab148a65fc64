import { expect, test } from 'vitest';
import { tapEventIds } from './tapEventIds';

test.each([
  ['events that are whole', ['id: 1\ndata: a\n\nid: 2\ndata: b\n\n'], ['1', '2']],
  ['other line ends', ['id: 1\r\ndata: a\r\n\r\n'], ['1']],
  ['an event in pieces', ['i', 'd: 1\nda', 'ta: a\n', '\n'], ['1']],
  ['an event that is cut off', ['id: 1\ndata: a\n\nid: 2\ndata: b\n'], ['1']],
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
  const tapped = tapEventIds(new Response(body), (id) => ids.push(id));
  expect(await tapped.text()).toBe(chunks.join(''));
  expect(ids).toEqual(expected);
});
