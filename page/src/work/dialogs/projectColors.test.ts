/*
 * Checks the pick of a free colour and the fallback once none is left.
 */
import { expect, test } from 'vitest';
import { nextProjectColor, PROJECT_COLORS } from './projectColors';

// Nine projects hold all eight colours: 9 % 8 = 1, the second.
test.each([
  ['nothing', [], '#4F46E5'],
  ['the first two, in any spelling', ['#4f46e5', '#0891B2'], '#16A34A'],
  ['all of them, one twice', [...PROJECT_COLORS, '#475569'], '#0891B2'],
])('with %s taken, a new project gets %s', (_what, colors, next) => {
  expect(nextProjectColor(colors.map((color) => ({ color })))).toBe(next);
});
