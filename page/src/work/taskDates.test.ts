import { expect, test } from 'vitest';
import { isOverdue, localDateString, shortDateLabel } from './taskDates';

test('a day is the one of the person’s own calendar', () => {
  expect(localDateString(new Date(2026, 0, 5, 0, 30))).toBe('2026-01-05');
  expect(localDateString(new Date(2026, 11, 31, 23, 30))).toBe('2026-12-31');
});

test.each([
  ['2026-03-01', 'Mar 1'],
  ['2027-03-01', 'Mar 1, 2027'],
  ['0001-03-01', 'Mar 1, 1'],
  ['2026-03', '2026-03'],
  ['someday', 'someday'],
])('%s reads “%s” in 2026', (date, label) => {
  expect(shortDateLabel(date, new Date(2026, 11, 31))).toBe(label);
});

test.each([
  ['2026-06-01', 'TODO', true],
  ['2026-06-02', 'TODO', false],
  ['2026-06-01', 'DONE', false],
  ['2026-06-01', 'CANCELLED', false],
  [null, 'TODO', false],
] as const)('on June 2, due %s and %s is overdue: %s', (dueOn, status, expected) => {
  expect(isOverdue({ dueOn, status }, '2026-06-02')).toBe(expected);
});
