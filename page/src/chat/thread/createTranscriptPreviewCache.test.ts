import { expect, test } from 'vitest';
import type { TranscriptRowModel } from '../../messages/transcriptRow';
import { createTranscriptPreviewCache } from './createTranscriptPreviewCache';

const rows = (count: number, text = '') =>
  Array.from({ length: count }, (_, index) => ({ id: `${index}${text}` }) as TranscriptRowModel);

test('shows the end of a thread again for a minute', () => {
  let now = 0;
  const previews = createTranscriptPreviewCache(() => now);
  previews.write('a', 'ada', rows(120));
  now = 59_999;
  expect(previews.read('a')?.map(({ id }) => id)).toEqual(
    rows(120)
      .slice(20)
      .map(({ id }) => id),
  );
  now = 60_000;
  expect(previews.read('a')).toBeNull();
});

test('forgets the thread used longest ago, and what is too large to keep', () => {
  const previews = createTranscriptPreviewCache(() => 0);
  const threads = [...'abcdefgh'];
  for (const thread of threads) previews.write(thread, thread, rows(1));
  previews.read('a');
  previews.write('i', 'i', rows(1));
  expect([...threads, 'i'].filter((thread) => !previews.read(thread))).toEqual(['b']);

  previews.write('c', 'c', rows(1, 'x'.repeat(1024 * 1024)));
  expect(previews.read('c')).toBeNull();
  previews.write('d', 'd', rows(1, 'x'.repeat(1024 * 1024 - 16)));
  expect(previews.read('d')).not.toBeNull();
  expect(previews.read('e')).toBeNull();
});
