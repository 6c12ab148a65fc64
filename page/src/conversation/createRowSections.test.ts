import { expect, test } from 'vitest';
import { createRowSections } from './createRowSections';
import type { PlacedRow } from './placeRows';

const placed = new Map<number, PlacedRow>();
/** The rows with the numbers from `first` to `last`. */
const rows = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => {
    const number = first + index;
    const row = { row: { id: `${number}` }, dayLabel: null, space: null } as PlacedRow;
    return placed.get(number) ?? placed.set(number, row).get(number)!;
  });

test('a row stays in its section while a conversation grows at both ends', () => {
  const divide = createRowSections();
  const numbers = (list: readonly PlacedRow[]) =>
    divide(list).map((section) => section.rows.map(({ row }) => Number(row.id)).join(' '));

  expect(numbers(rows(101, 110))).toEqual(['101 102', '103 104 105 106 107 108 109 110']);
  const [first, last] = divide(rows(101, 110));
  expect(numbers(rows(101, 111)).slice(1)).toEqual(['103 104 105 106 107 108 109 110', '111']);
  expect(numbers(rows(99, 111)).slice(0, 2)).toEqual(['99 100', '101 102']);
  expect(divide(rows(99, 111)).slice(1, 3)).toEqual([first, last]);
  expect(divide(rows(99, 111))[2]).toBe(last);

  // Hidden for a while, and shown again.
  const some = rows(99, 111).filter(({ row }) => !['99', '101', '105'].includes(row.id));
  const without = numbers(some);
  expect(without).toEqual(['100', '102', '103 104 106 107 108 109 110', '111']);
  const again = divide(rows(99, 111));
  expect(new Set(again.map(({ id }) => id)).size).toBe(again.length);
  expect(again.flatMap((section) => section.rows)).toEqual(rows(99, 111));
});
