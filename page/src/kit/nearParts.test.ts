import { expect, test } from 'vitest';
import { nearParts } from './nearParts';

const items = Array.from({ length: 100 }, (_, number) => ({ id: `${number}` }));
const heightOf = (id: string) => (id === '50' ? 100 : 10);

/** Ids, and the heights of the gaps between them. */
const drawn = (top: number, bottom: number, alwaysDrawn?: string[]) =>
  nearParts(items, heightOf, { top, bottom }, alwaysDrawn)
    .map((part) => (part.item ? part.item.id : `(${part.height})`))
    .join(' ');

test.each([
  ['at the start', drawn(-500, 20), '0 1 (1060) 99'],
  ['in the middle', drawn(505, 605), '0 (490) 50 51 (470) 99'],
  ['at the end', drawn(1065, 2000), '0 (1050) 97 98 99'],
  ['out of sight', drawn(5000, 6000), '0 (1070) 99'],
  ['with one to keep', drawn(0, 10, ['70']), '0 (770) 69 70 71 (270) 99'],
  ['with one to keep at an end', drawn(0, 10, ['99', 'gone']), '0 (1060) 98 99'],
])('%s', (_place, shown, expected) => {
  expect(shown).toBe(expected);
});
