import { expect, test } from 'vitest';
import { fitRowsToBudget, highlightCodeRows, unifiedDiffRows } from './codeRows';

test('reads a change without its signs, whichever way its lines end', () => {
  const diff = ['--- a/list', '+++ b/list', '@@ -1,2 +1,2 @@', ' kept', '-old', '+new', ''];
  const rows = unifiedDiffRows(diff.join('\n'));
  expect(rows.map((row) => [row.diff, row.text])).toEqual([
    ['header', '--- a/list'],
    ['header', '+++ b/list'],
    ['hunk', '@@ -1,2 +1,2 @@'],
    ['context', 'kept'],
    ['deletion', 'old'],
    ['addition', 'new'],
  ]);
  expect(unifiedDiffRows(diff.join('\r\n'))).toEqual(rows);
});

test.each([
  { lengths: [5000, 10, 10], shown: [4001], hidden: 2 },
  { lengths: [1000, 1000, 1000, 1000, 1], shown: [1000, 1000, 1000], hidden: 2 },
  { lengths: [3999], shown: [3999], hidden: 0 },
])('of rows of $lengths characters $hidden stay hidden', ({ lengths, shown, hidden }) => {
  const fitted = fitRowsToBudget(
    lengths.map((length) => ({ text: 'x'.repeat(length) })),
    4000,
  );
  expect(fitted.shown.map((row) => row.text.length)).toEqual(shown);
  expect(fitted.hidden).toBe(hidden);
});

test('a comment that a change removes colours nothing of the new text', () => {
  const rows = unifiedDiffRows(
    '@@ -1,4 +1,2 @@\n-/* gone\n-still gone\n-*/\n let one = 1\n+let two = 2',
  );
  const colours = highlightCodeRows(rows, 'typescript').map((tokens) => tokens[0]?.className);
  expect(colours).toEqual([
    null,
    'hljs-comment',
    'hljs-comment',
    'hljs-comment',
    'hljs-keyword',
    'hljs-keyword',
  ]);
});
