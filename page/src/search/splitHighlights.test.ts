import { expect, test } from 'vitest';
import { splitHighlights } from './splitHighlights';

test.each([
  ['', []],
  ['the <<map>>', ['the ', ['map']]],
  ['<<map>> and << the rest >', [['map'], ' and << the rest >']],
  ['a >> b <<c>>', ['a >> b ', ['c']]],
])('%j', (excerpt, pieces) => {
  expect(splitHighlights(excerpt).map(({ text, isMatch }) => (isMatch ? [text] : text))).toEqual(
    pieces,
  );
});
