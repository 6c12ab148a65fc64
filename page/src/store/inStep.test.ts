import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { inStep } from './inStep';
import { createStore } from './store';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('one change is told at once, and a burst after it together, with its last value', () => {
  const numbers = createStore(0);
  const told: number[] = [];
  const shown = inStep(numbers);
  shown.subscribe(() => told.push(shown.get()));

  for (let number = 1; number <= 300; number += 1) numbers.set(number);
  expect(told).toEqual([1]);
  vi.advanceTimersByTime(100);
  expect(told).toEqual([1, 300]);

  numbers.set(301);
  expect(told).toEqual([1, 300, 301]);
});
