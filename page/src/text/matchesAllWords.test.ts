/*
 * Checks the search over one fixed list of texts: case, parts of words, blank queries, and a null
 * field that must not read as “null”.
 */
import { expect, test } from 'vitest';
import { matchesAllWords } from './matchesAllWords';

test.each([
  ['road MAP', true],
  ['  ', true],
  ['map\tdraw', true],
  ['map sea', false],
  ['null', false],
])('“%s” finds the task: %s', (query, expected) => {
  expect(matchesAllWords(query, ['Draw the map', null, 'With every Railroad'])).toBe(expected);
});
