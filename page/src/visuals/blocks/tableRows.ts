// Which rows of a table are shown, and in which order.
import type { VisualCell, VisualTableBlock } from '@tovrane/shared/visuals';

/**
 * Where a sort may be null, null means the order of the block.
 */
export interface TableSort {
  column: number;
  direction: 'asc' | 'desc';
}

type Row = VisualTableBlock['rows'][number];

const isEmpty = (cell: VisualCell | undefined) =>
  cell === null || cell === undefined || cell === '';

const BY_TEXT = new Intl.Collator(undefined, { numeric: true, sensitivity: 'base' });

/** The amount in a text like “€1,200” or “9%”; NaN for any other text. */
const amountOf = (text: string) => Number(text.replace(/[$€£¥,%]/g, ''));

function compareCells(one: VisualCell | undefined, other: VisualCell | undefined): number {
  // With one empty cell this gives 1 or -1, so empty cells come last going up, and first going
  // down.
  if (isEmpty(one) || isEmpty(other)) return Number(isEmpty(one)) - Number(isEmpty(other));
  if (typeof one === typeof other && typeof one !== 'string') return Number(one) - Number(other);
  if (typeof one === 'string' && typeof other === 'string') {
    const [amount, otherAmount] = [amountOf(one), amountOf(other)];
    // Compares 950 with 1200 for “€950” and “$1,200”. The signs are only stripped, with no
    // conversion between currencies.
    if (Number.isFinite(amount) && Number.isFinite(otherAmount)) return amount - otherAmount;
  }
  // Other texts and cells of different types end here; the numeric option puts “V2” before “v10”.
  return BY_TEXT.compare(String(one), String(other));
}

export function shownRows(rows: readonly Row[], query: string, sort: TableSort | null): Row[] {
  const wanted = query.trim().toLowerCase();
  const found = rows.filter((row) =>
    row.some((cell) => cell !== null && String(cell).toLowerCase().includes(wanted)),
  );
  // An empty query must not use the matches, since a row of nothing but nulls matches no text.
  const kept = wanted ? found : [...rows];
  if (!sort) return kept;
  const { column, direction } = sort;
  const sign = direction === 'asc' ? 1 : -1;
  // Sorts into a new array, so the block's rows keep their order.
  return kept.toSorted((one, other) => sign * compareCells(one[column], other[column]));
}

/** The first press sorts upward, the second downward, the third not at all. */
export function nextSort(sort: TableSort | null, column: number): TableSort | null {
  if (sort?.column !== column) return { column, direction: 'asc' };
  return sort.direction === 'asc' ? { column, direction: 'desc' } : null;
}

export function isNumericColumn(rows: readonly Row[], column: number): boolean {
  const cells = rows.map((row) => row[column]).filter((cell) => !isEmpty(cell));
  // Empty cells don't count, but a column with nothing else is not numeric.
  return cells.length > 0 && cells.every((cell) => typeof cell === 'number');
}
