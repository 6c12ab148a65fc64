import { expect, test } from 'vitest';
import { changedPart } from './retype';

test.each([
  ['ask @Ad now', 'ask @Ada  now', { start: 7, end: 7, inserted: 'a ' }],
  // These begin with the same half.
  ['@😀', '@😎 Bo 😀', { start: 1, end: 1, inserted: '😎 Bo ' }],
  // These end with the same half.
  ['\u{1F600}', '\u{1FA00}', { start: 0, end: 2, inserted: '\u{1FA00}' }],
])('“%s” becomes “%s” by replacing whole characters', (value, text, part) => {
  expect(changedPart(value, text)).toEqual(part);
});
