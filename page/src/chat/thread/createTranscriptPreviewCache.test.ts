import { expect, test } from 'vitest';
import type { TranscriptRowModel } from '../../messages/transcriptRow';
import { createTranscriptPreviewCache } from './createTranscriptPreviewCache';

const place = (threadId: string, token = 't') => ({
  endpoint: { url: 'https://tovrane.test/chat', headers: { authorization: token } },
  threadId,
});
const rows = (count: number, text = '') =>
  Array.from({ length: count }, (_, index) => ({ id: `${index}${text}` }) as TranscriptRowModel);

test('shows the end of a thread again for a minute, to the same account', () => {
  let now = 0;
  const previews = createTranscriptPreviewCache(() => now);
  previews.write(place('a'), 'ada', rows(120));
  now = 59_999;
  expect(previews.read(place('a'))?.map(({ id }) => id)).toEqual(
    rows(120)
      .slice(20)
      .map(({ id }) => id),
  );
  expect(previews.read(place('a', 'another token'))).toBeNull();
  now = 60_000;
  expect(previews.read(place('a'))).toBeNull();
});

test('forgets the thread used longest ago, and what is too large to keep', () => {
  const previews = createTranscriptPreviewCache(() => 0);
  const threads = [...'abcdefgh'];
  for (const thread of threads) previews.write(place(thread), thread, rows(1));
  previews.read(place('a'));
  previews.write(place('i'), 'i', rows(1));
  expect([...threads, 'i'].filter((thread) => !previews.read(place(thread)))).toEqual(['b']);

  previews.write(place('c'), 'c', rows(1, 'x'.repeat(1024 * 1024)));
  expect(previews.read(place('c'))).toBeNull();
  previews.write(place('d'), 'd', rows(1, 'x'.repeat(1024 * 1024 - 16)));
  expect(previews.read(place('d'))).not.toBeNull();
  expect(previews.read(place('e'))).toBeNull();
});
