/*
 * Compares whole path strings, so a change in rounding or in the order of the commands fails here
 * too.
 */
import { expect, test } from 'vitest';
import { areaPath, bandPath, donutSlicePath, monotonePath } from './chartPaths';

/**
 * Points 30 apart put the control points of a curve at steps of 10.
 */
const line = (...ys: number[]) => ys.map((y, index) => ({ x: index * 30, y }));

test('a peak is the highest point of its curve, and a gap breaks the line', () => {
  expect(monotonePath([line(0, 30, 0)])).toBe(
    'M 0.00 0.00 C 10.00 10.00 20.00 30.00 30.00 30.00 C 40.00 30.00 50.00 10.00 60.00 0.00',
  );
  expect(monotonePath([line(1, 2), [], line(3)])).toBe('M 0.00 1.00 L 30.00 2.00 M 0.00 3.00');
});

test('fills reach down to the baseline or to the line below', () => {
  // The lone point encloses nothing and adds no fill.
  expect(areaPath([line(1, 2), line(3)], 9)).toBe(
    'M 0.00 1.00 L 30.00 2.00 L 30.00 9.00 L 0.00 9.00 Z',
  );
  // The lower line is walked backwards to close the shape.
  expect(bandPath(line(1, 2), line(5, 6))).toBe(
    'M 0.00 1.00 L 30.00 2.00 L 30.00 6.00 L 0.00 5.00 Z',
  );
});

test('a slice goes clockwise from the top; the only one is a whole ring', () => {
  expect(donutSlicePath(10, 10, 8, 4, 0, Math.PI / 2)).toBe(
    'M 10.00 2.00 A 8 8 0 0 1 18.00 10.00 L 14.00 10.00 A 4 4 0 0 0 10.00 6.00 Z',
  );
  // The inner circle runs the other way round, which keeps the hole unfilled.
  expect(donutSlicePath(10, 10, 8, 4, 0, 2 * Math.PI)).toBe(
    'M 18.00 10.00 A 8 8 0 1 1 2.00 10.00 A 8 8 0 1 1 18.00 10.00 ' +
      'M 14.00 10.00 A 4 4 0 1 0 6.00 10.00 A 4 4 0 1 0 14.00 10.00 Z',
  );
});
