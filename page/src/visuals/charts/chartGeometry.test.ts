/*
 * Checks the numbers that the chart helpers compute, without rendering anything. Bars, lines,
 * labels and slices are each built from small inputs, and the expected positions follow from the
 * margins and minimum sizes in those helpers. Several cases sit at the limits: missing values,
 * zeros, a single category, or far more categories than fit comfortably.
 */
import { expect, test } from 'vitest';
import { areaLines } from './areaLines';
import { barsOf, horizontalBars, type Rect, verticalBars } from './barGeometry';
import { categoryLabels } from './categoryLabels';
import { donutSlices } from './donutSlices';

/**
 * Zero lies at 40% of this scale, so bars can grow both ways.
 */
const SCALE = { min: -40, max: 60, ticks: [] };

test('gains and losses of a stack grow apart, and nothing grows from a missing value', () => {
  const series = [[10], [-5], [null], [20]].map((y) => ({ name: '', y }));
  expect(barsOf(series, 0, true).map(({ from, to }) => [from, to])).toEqual([
    [0, 10],
    [0, -5],
    [10, 30],
  ]);
  // Side by side, the missing third bar keeps its slot free.
  expect(barsOf(series, 0, false).map(({ slot }) => slot)).toEqual([0, 1, 3]);
});

test('a bar is as long as its value, and one of nothing can still be seen', () => {
  const lengths = (values: number[], bar: (value: number) => { width: number; height: number }) =>
    values.map(bar);
  // The plot runs from y = 12 to 208, which puts zero at 208 - 0.4 * 196 = 129.6. A bar of nothing
  // gets the minimum length of 1.5, upwards from there.
  const upright = verticalBars(1, 1, SCALE);
  expect(
    lengths([60, -40, 0], (to) => upright.bar(0, { series: 0, slot: 0, from: 0, to })),
  ).toMatchObject([
    { y: 12, height: 117.6 },
    { y: 129.6, height: 78.4 },
    { y: 128.1, height: 1.5 },
  ]);
  // Here the plot is 560 - 112 - 56 = 392 wide, and zero is at 112 + 0.4 * 392 = 268.8.
  const lying = horizontalBars(1, 1, SCALE);
  expect(
    lengths([60, -40], (to) => lying.bar(0, { series: 0, slot: 0, from: 0, to })),
  ).toMatchObject([
    { x: 268.8, width: 235.2 },
    { x: 112, width: 156.8 },
  ]);
});

test.each([
  ['upright', verticalBars, 120, 1],
  ['upright', verticalBars, 120, 6],
  ['lying', horizontalBars, 30, 6],
])('%s bars stay in the stripe of their category', (_, geometry, count, slots) => {
  // With 120 upright categories a band is only 4.15 wide, so six bars lose their gaps and become
  // thinner than their minimum of 3.
  const place = geometry(count, slots, SCALE);
  const bars = [0, slots - 1].map((slot) => place.bar(1, { series: slot, slot, from: 0, to: 1 }));
  const across = (rect: Rect) =>
    geometry === verticalBars ? [rect.x, rect.x + rect.width] : [rect.y, rect.y + rect.height];
  const stripe = [0, 1].map((category) => across(place.stripe(category)));
  expect(across(bars[0]!)[0]).toBeGreaterThanOrEqual(stripe[0]![1]!);
  // Upright stripes are drawn 1 unit inside their band, and bars may use part of that edge.
  expect(across(bars.at(-1)!)[1]).toBeLessThanOrEqual(stripe[1]![1]! + 1);
});

// Rows are 30 to 40 high and the plot at least 110, with 34 more for the rest: 110 + 34, 9 * 30 +
// 34 and 30 * 30 + 34.
test.each([
  [1, 144],
  [9, 304],
  [30, 934],
])('a chart of %i lying bars is %i high', (count, height) => {
  expect(horizontalBars(count, 1, SCALE).height).toBe(height);
});

test('many categories share the room for their labels, and the last always has one', () => {
  const days = Array.from({ length: 20 }, (_, day) => `${day}`);
  const labels = categoryLabels(days, (day) => day * 25);
  // Twenty labels are thinned to every third, ceil(20 / 8), and the last is added.
  expect(labels.map(({ text }) => text)).toEqual(['0', '3', '6', '9', '12', '15', '18', '19']);
  // The last two stand too close to be centred.
  expect(labels.slice(-2)).toMatchObject([{ anchor: 'end' }, { anchor: 'start' }]);
});

test('only labels that do not fit beside a chart widen its margin, and none reaches over its edge', () => {
  const plotOf = (...y: number[]) =>
    areaLines([{ name: 'a', y }], 2, { isArea: false, isStacked: false }).plot;
  expect(plotOf(0, 12_500)).toMatchObject({ left: 50, width: 494 });
  const wide = plotOf(112_345_600, 112_345_610);
  expect(wide.left).toBeGreaterThan(70);
  expect(wide.left + wide.width).toBe(544);
  const [, last] = categoryLabels(['January 2026', 'September 2026'], (at) => 50 + at * 494);
  expect(last!.x).toBeLessThan(540);
  const months = Array.from({ length: 12 }, () => 'December');
  // Half of this label reaches over the edge by less than the 12 units allowed, so it stays
  // centred at 50 + 11 * 44.9.
  expect(categoryLabels(months, (at) => 50 + at * 44.9).at(-1)!.x).toBeCloseTo(543.9);
});

test('a missing value breaks a line, and counts as nothing in a stack', () => {
  const series = [
    { name: 'a', y: [1, 2, null, 4] },
    { name: 'b', y: [1, 1, 1, 1] },
  ];
  const [gapped] = areaLines(series, 4, { isArea: false, isStacked: false }).lines;
  expect(gapped?.line.match(/M/g)).toHaveLength(2);
  expect(gapped?.lonePoints).toHaveLength(1);

  const { lines, scale } = areaLines(series, 4, { isArea: true, isStacked: true });
  // The highest sum is 4 + 1 = 5, which the scale rounds up.
  expect(scale.max).toBe(6);
  expect(lines[0]?.points).not.toContain(null);
});

// The slice of zero is dropped before colours are given out, so the third input gets the second
// colour. Each slice gives up 0.012 radians at both ends.
test('slices share the ring by their values, and nothing has none', () => {
  const { total, placed } = donutSlices(
    [5, 0, 5].map((value, index) => ({ label: `${index}`, value })),
  );
  expect(total).toBe(10);
  expect(placed).toMatchObject([
    { label: '0', percent: 50, start: 0.012, end: Math.PI - 0.012 },
    { label: '2', percent: 50, color: 'var(--chart-2)' },
  ]);
});
