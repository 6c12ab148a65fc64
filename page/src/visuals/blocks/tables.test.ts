/*
 * Checks the order, the filter and the copied texts of tables and charts. The shown rows are fed
 * into the CSV writer as the table does it, so the path from sorting to copying is tested as a
 * whole.
 */
import type { VisualCell } from '@tovrane/shared/visuals';
import { expect, test } from 'vitest';
import { rowsToCsv } from '../../text/rowsToCsv';
import { chartToCsv, tableToMarkdown } from './exportTable';
import { nextSort, shownRows, type TableSort } from './tableRows';

const column = (rows: VisualCell[][]) => rows.map(([cell]) => cell);

// The cases cover numbers with a gap, amounts with signs, plain texts and booleans.
test.each<{ cells: VisualCell[]; ascending: VisualCell[] }>([
  { cells: [10, null, 2], ascending: [2, 10, null] },
  { cells: ['$1,200', '€950', '12.5%', '9%'], ascending: ['9%', '12.5%', '€950', '$1,200'] },
  { cells: ['v10', 'V2', 'é', 'f', ''], ascending: ['é', 'f', 'V2', 'v10', ''] },
  { cells: [true, false], ascending: [false, true] },
])('sorts $cells as $ascending, and back', ({ cells, ascending }) => {
  const rows = cells.map((cell) => [cell]);
  // Walks through all three presses: up, down, and back to the order given. Going down is the
  // exact reverse, empty cells included.
  let sort = nextSort(null, 0);
  expect(column(shownRows(rows, '', sort))).toEqual(ascending);
  sort = nextSort(sort, 0);
  expect(column(shownRows(rows, '', sort))).toEqual(ascending.toReversed());
  expect(column(shownRows(rows, '', nextSort(sort, 0)))).toEqual(cells);
});

test('what is copied is what is shown: the rows found, as they are sorted', () => {
  const rows = [
    ['Birch', true],
    ['Atlas', true],
    ['Cranes', false],
  ];
  // The query in the next line has a space and capitals, yet finds the boolean true.
  const sort: TableSort = { column: 0, direction: 'asc' };
  expect(rowsToCsv(['Client', 'Paid'], shownRows(rows, ' TRUE', sort))).toBe(
    'Client,Paid\nAtlas,true\nBirch,true',
  );
});

// Texts that start like a formula get an apostrophe, while the number -5 stays bare.
test('a copied text is never taken for a formula, nor for more than one field', () => {
  expect(
    rowsToCsv(
      ['+1', 'n'],
      [
        ['=1+1', -5],
        ['a "b", c', null],
        ['two\nlines', 1.5],
      ],
    ),
  ).toBe(`'+1,n\n'=1+1,-5\n"a ""b"", c",\n"two\nlines",1.5`);
});

test('a chart is copied with a column for each series', () => {
  const series = [
    { name: 'In', y: [1, null] },
    { name: 'Out', y: [2, 3] },
  ];
  expect(chartToCsv({ kind: 'chart', chartType: 'bar', x: ['Q1', 'Q2'], series }, 'Category')).toBe(
    'Category,In,Out\nQ1,1,2\nQ2,,3',
  );
});

test('a cell stays one cell in Markdown', () => {
  // The second label already has a backslash before its bar, so that one must be doubled too.
  const cols = ['a|b', String.raw`c\|`, 'd'];
  const rows = [['x\r\ny', null, 2]];
  expect(tableToMarkdown({ kind: 'table', cols, rows, align: ['c', 'l', 'r'] })).toBe(
    [String.raw`| a\|b | c\\\| | d |`, '| :---: | --- | ---: |', '| x y |  | 2 |'].join('\n'),
  );
});
