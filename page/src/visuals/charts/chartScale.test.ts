import { expect, test } from 'vitest';
import { niceScale } from './chartScale';

test.each([
  { values: [0, 87], ticks: [0, 25, 50, 75, 100] },
  { values: [-30, 50], ticks: [-40, -20, 0, 20, 40, 60] },
  { values: [0, 0], ticks: [0, 0.25, 0.5, 0.75, 1] },
  { values: [50, 80], ticks: [0, 20, 40, 60, 80] },
  { values: [50, 80], anchorZero: false, ticks: [50, 60, 70, 80] },
  { values: [0.1, 0.3], anchorZero: false, ticks: [0.1, 0.15, 0.2, 0.25, 0.3] },
  { values: [-5, -5], anchorZero: false, ticks: [-6, -5.5, -5, -4.5, -4] },
  { values: [Infinity, -Infinity], ticks: [0, 0.25, 0.5, 0.75, 1] },
])(
  'the axis of $values, anchored unless $anchorZero, has $ticks',
  ({ values, ticks, ...options }) => {
    expect(niceScale(values[0]!, values[1]!, options).ticks).toEqual(ticks);
  },
);
