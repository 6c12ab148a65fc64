import { expect, test } from 'vitest';
import { memoryProvenance } from './memoryProvenance';

const createdAt = '2026-03-04T12:00:00.000Z';

test.each([
  [{ status: 'CANDIDATE', source: 'TOLD' }, 'Tentative · Mar 4'],
  [{ status: 'ACTIVE', source: 'TOLD' }, 'You told Ada · Mar 4'],
  [{ status: 'ACTIVE', source: 'OBSERVED' }, 'Learned in conversation · Mar 4'],
] as const)('a memory with %o reads "%s"', (row, text) => {
  expect(memoryProvenance({ ...row, createdAt }, 'Ada')).toBe(text);
});
