import { expect, test } from 'vitest';
import { sortGoals } from './sortGoals';

test('goals stand by what is open, then by their date, then by their age', () => {
  const goal = (id: string, status: 'ACTIVE' | 'ACHIEVED', targetOn: string | null, age = 0) => ({
    id,
    status,
    targetOn,
    createdAt: new Date(age),
  });
  const goals = [
    goal('achieved', 'ACHIEVED', '2026-01-01'),
    goal('undated, newer', 'ACTIVE', null, 2),
    goal('undated', 'ACTIVE', null, 1),
    goal('next year', 'ACTIVE', '2027-01-01'),
  ];
  expect(sortGoals(goals).map(({ id }) => id)).toEqual([
    'next year',
    'undated',
    'undated, newer',
    'achieved',
  ]);
});
