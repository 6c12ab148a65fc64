import { expect, test } from 'vitest';
import { isLongPeerText, peerPreviewText } from './peerText';

test.each([
  [`  ${'a'.repeat(220)}  `, false],
  ['a'.repeat(221), true],
  ['one\n\ntwo\n \nthree', false],
  ['one\ntwo\nthree\nfour', true],
])('%j needs more than a glance: %s', (text, isLong) => {
  expect(isLongPeerText(text)).toBe(isLong);
});

test('a glance has the words without their markup, code and folders', () => {
  const text =
    '## Done\n\n**Both** notes are in `/home/bot/agents/otto/notes.md`:\n```ts\nsave();\n```\nBye.';
  expect(peerPreviewText(text, 'path')).toBe('Done Both notes are in notes.md: Bye.');
});
