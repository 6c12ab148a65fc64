import { expect, test } from 'vitest';
import { parseCsv } from './parseCsv';

test.each([
  ['', []],
  ['a,"b, c"\r\n"say ""hi""\nthere",2\rx', [['a', 'b, c'], ['say "hi"\nthere', '2'], ['x']]],
  ['a\n\n b ,\n', [['a'], [''], [' b ', '']]],
  ['mid"dle, x"y,"open\n,', [['middle, xy', 'open\n,']]],
])('%j is read into its rows', (text, rows) => {
  expect(parseCsv(text)).toEqual({ rows, truncated: false });
});

test('no more rows are read than asked for, and the rest is told of', () => {
  const lines = (count: number) => 'x\n'.repeat(count);
  expect(parseCsv(lines(200))).toMatchObject({ rows: { length: 200 }, truncated: false });
  expect(parseCsv(lines(201))).toMatchObject({ rows: { length: 200 }, truncated: true });
  expect(parseCsv(`${lines(2)}y`, 2)).toEqual({ rows: [['x'], ['x']], truncated: true });
});
