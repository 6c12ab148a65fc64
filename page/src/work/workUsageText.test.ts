import { expect, test } from 'vitest';
import { formatTokenCount } from './workUsageText';

test.each([
  [999, '999'],
  [1000, '1k'],
  [1500, '1.5k'],
  [9999, '10k'],
  [12_000, '12k'],
  [1_000_000, '1M'],
  [2_340_000, '2.3M'],
])('%i tokens read “%s”', (count, text) => {
  expect(formatTokenCount(count)).toBe(text);
});
