import { expect, test } from 'vitest';
import { formatTick, formatValueWithUnit } from './chartText';

test.each([
  { value: 1234.567, written: '1,234.57' },
  { value: -0.001, unit: '$', written: '$0' },
  { value: -5, unit: '$', written: '-$5' },
  { value: 3, unit: 'kg', written: '3 kg' },
  { value: 12.5, unit: '%', written: '12.5%' },
  { value: null, unit: '%', written: '—' },
  { value: 9999, isCompact: true, written: '9,999' },
  { value: 10_000, isCompact: true, written: '10k' },
  { value: -1_250_000, unit: '€', isCompact: true, written: '-€1.3M' },
])('$value with the unit $unit reads $written', ({ value, unit, isCompact, written }) => {
  expect(formatValueWithUnit(value, unit, isCompact)).toBe(written);
});

test.each([
  [
    [12_000, 12_010, 12_025],
    ['€12k', '€12.01k', '€12.025k'],
  ],
  [
    [0, 0.005, 0.01],
    ['€0', '€0.005', '€0.01'],
  ],
])('the ticks %j can be told apart', (ticks, written) => {
  expect(ticks.map((tick) => formatTick(tick, '€'))).toEqual(written);
});
