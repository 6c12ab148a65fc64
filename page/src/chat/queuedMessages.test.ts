import { expect, test } from 'vitest';
import { loadQueuedMessages } from './queuedMessages';

const load = (text: string) =>
  [...loadQueuedMessages({ getItem: () => text, setItem: () => {} })].map(([botId, queue]) => [
    botId,
    queue.map((message) => message.text),
  ]);

test('reads what can be read of the stored queues', () => {
  const stored = {
    ada: [{ localId: 'a', text: 'one', attachmentIds: [7, 'file'] }, { localId: 'b' }, null],
    pax: [{ text: 'no id' }],
    lin: 'no list',
  };
  expect(load(JSON.stringify(stored))).toEqual([['ada', ['one']]]);
  for (const text of ['{', '[1]', 'null', '""']) expect(load(text)).toEqual([]);
});

test('tells apart two stored messages with one id', () => {
  const twin = { localId: 'a', text: 'one' };
  const text = JSON.stringify({ ada: [twin, twin] });
  const [first, second] =
    loadQueuedMessages({ getItem: () => text, setItem: () => {} }).get('ada') ?? [];
  expect(first).toMatchObject({ localId: 'a', attachmentIds: [], targetRunId: null });
  expect(second?.localId).toMatch(/^q-/);
});
