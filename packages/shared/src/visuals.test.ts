/*
 * Exercises visual blocks in two stages: the input schema with its exact messages, then
 * resolveVisualPayload, which joins a call's input with its output. Small builders make the chart
 * data, and the resolving tests share one input and output whose second block reads a file.
 */
import { describe, expect, test } from 'vitest';
import { resolveVisualPayload, VisualBlockInputSchema } from './visuals';

/**
 * Gives undefined for a block that parses, which is what the accepted rows expect. An issue on the
 * block itself has an empty path, so its first entry is ''.
 */
const issuesOf = (block: unknown) =>
  VisualBlockInputSchema.safeParse(block).error?.issues.map(({ path, message }) => [
    path.join('.'),
    message,
  ]);

const labels = (count: number) => Array.from({ length: count }, (_, index) => `c${index}`);
/**
 * Labels and values always have equal length, so only the count or chart type can be at fault: a
 * count of 2 gives x ['c0', 'c1'] and y [0, 1].
 */
const bars = (chartType: string, count: number) => ({
  kind: 'chart',
  chartType,
  x: labels(count),
  series: [{ name: 'Sales', y: labels(count).map((_, index) => index) }],
});

/**
 * Has no series of its own; the rows that use it add them.
 */
const donut = { kind: 'chart', chartType: 'donut', x: ['a', 'b'] };
const source = { file: 'sales.csv', x: 'month', y: ['sales'] };
const option = (name: string) => ({ name });

// The expected issues are complete and in order. The donut of two series breaks two rules at once
// and must report both, so that one answer names everything to correct.
test.each([
  ['a horizontal chart of 30 bars', bars('hbar', 30), undefined],
  [
    'a horizontal chart of 31 bars',
    bars('hbar', 31),
    [
      [
        'x',
        'A horizontal bar chart shows at most 30 categories; use a vertical bar or line chart, or aggregate first.',
      ],
    ],
  ],
  ['a vertical chart of 120 bars', bars('bar', 120), undefined],
  ['a donut with a gap', { ...donut, series: [{ name: 'Share', y: [null, 3] }] }, undefined],
  [
    'a donut of two series with a value below zero',
    {
      ...donut,
      series: [
        { name: 'Share', y: [1, 2] },
        { name: 'Loss', y: [-1, 2] },
      ],
    },
    [
      ['series', 'A donut chart takes exactly one series; use a bar chart to compare several.'],
      ['series', 'A donut chart cannot show negative values; use a bar chart instead.'],
    ],
  ],
  [
    'a chart file without series columns',
    { kind: 'chart', chartType: 'bar', source: { file: 'sales.csv', x: 'month' } },
    [['source', 'Chart source requires both x and y column names.']],
  ],
  [
    'a donut of two columns',
    { kind: 'chart', chartType: 'donut', source: { ...source, y: ['sales', 'costs'] } },
    [['source.y', 'A donut chart takes exactly one y column; use a bar chart to compare several.']],
  ],
  [
    'a chart without data',
    { kind: 'chart', chartType: 'bar', x: ['a'] },
    [['', 'Chart requires inline x and series, or a source file.']],
  ],
  [
    'a series that is too short',
    { ...bars('bar', 4), series: [{ name: 'Sales', y: [1, 2, 3] }] },
    [['series.0.y', 'Series "Sales" length (3) must match x length (4).']],
  ],
  ['a table without rows', { kind: 'table', cols: ['a'], rows: [] }, undefined],
  [
    'a row that is too short',
    { kind: 'table', cols: ['a', 'b'], rows: [[1, null], ['x']] },
    [['rows.1', 'Row 1 has 1 cells; expected 2.']],
  ],
  [
    'a table without data',
    { kind: 'table', cols: ['a'] },
    [['', 'Table requires inline cols and rows, or a source file.']],
  ],
  [
    'a criterion without a value for each option',
    {
      kind: 'comparison',
      options: ['A', 'B', 'C'].map(option),
      criteria: [{ label: 'Price', values: [1, 2] }],
    },
    [['criteria.0.values', 'Criterion "Price" has 2 values; expected 3.']],
  ],
])('%s', (_name, block, issues) => {
  expect(issuesOf(block)).toEqual(issues);
});

// toMatchObject ignores the fields that are not listed, so only the defaults matter here.
test('what a hand-over or a check leaves out is filled in', () => {
  expect(
    VisualBlockInputSchema.parse({
      kind: 'handoff',
      outcome: 'The site is live.',
      readyToReview: [{ label: 'Site' }],
    }),
  ).toMatchObject({ readyToReview: [{ status: 'published' }], stillOpen: [], waitingOnYou: [] });
  expect(
    VisualBlockInputSchema.parse({ kind: 'checks', items: [{ label: 'Links' }] }),
  ).toMatchObject({ items: [{ status: 'done' }] });
});

describe('a visual', () => {
  const callout = { kind: 'callout', tone: 'info', title: 'Note', body: 'All done.' };
  const table = { kind: 'table', cols: ['Month'], rows: [['May']] };
  // The file block stands at position 1, behind the callout, and that position is the key under
  // which the output must hold its data.
  const input = { title: 'May', blocks: [callout, { kind: 'table', source }] };
  // The empty notes are left out of the payload, which is why the expected one below has none.
  const output = { version: 1, resolved: { 1: table }, sources: ['sales.csv'], notes: [] };

  test('takes the data of its files from the answer, by position', () => {
    const payload = { version: 1, title: 'May', blocks: [callout, table], sources: ['sales.csv'] };
    // toEqual ignores properties that are undefined, such as the missing subtitle.
    expect(resolveVisualPayload(input, output)).toEqual(payload);
    // The output may also arrive as JSON text, which is decoded before it is checked.
    expect(resolveVisualPayload(input, JSON.stringify(output))).toEqual(payload);
    expect(resolveVisualPayload(input, { ...output, notes: ['12 rows left out'] })).toEqual({
      ...payload,
      notes: ['12 rows left out'],
    });
  });

  // Without a source in any block the output is not even parsed, so plain text does no harm and
  // the payload carries no sources.
  test('that names no file does not depend on the answer', () => {
    const blocks = [table, bars('bar', 2)];
    expect(resolveVisualPayload({ blocks }, 'Shown.')).toEqual({ version: 1, blocks });
  });

  // The faults are caught at different stages. An unknown input key fails the first parse. Text
  // that is no JSON is handed on as it is and fails the output schema, as an empty sources list
  // does. Data under 0 leaves position 1 undefined, and a chart in place of a table is turned into
  // undefined too; the payload schema then refuses that block.
  test.each([
    ['the input is wrong', { ...input, colour: 'red' }, output],
    ['the answer is no JSON', input, 'Shown.'],
    ['no file was read', input, { ...output, sources: [] }],
    ['the data is missing', input, { ...output, resolved: { 0: table } }],
    ['the data is of another kind', input, { ...output, resolved: { 1: bars('bar', 2) } }],
    ['the data names a file again', input, { ...output, resolved: { 1: { ...table, source } } }],
  ])('is refused as a whole when %s', (_fault, badInput, badOutput) => {
    expect(resolveVisualPayload(badInput, badOutput)).toBeNull();
  });
});
