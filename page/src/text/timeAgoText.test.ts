/*
 * Pins the ages at which the unit changes, against a fixed now.
 */
import { expect, test } from 'vitest';
import { timeAgoText } from './timeAgoText';
import { translate } from './translation';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;

// Rounding comes before comparing: 59.4 s becomes 59, still "just now", while 59.5 s becomes 60, a
// minute.
test.each([
  [-3 * MINUTE, 'just now'],
  [59.4 * SECOND, 'just now'],
  [59.5 * SECOND, '1 min ago'],
  [89 * SECOND, '1 min ago'],
  [59.5 * MINUTE, '1 h ago'],
  [47 * HOUR, '47 h ago'],
  [48 * HOUR, '2 d ago'],
])('%d ms ago is “%s”', (age, text) => {
  const now = new Date('2026-12-31T12:00:00Z');
  expect(timeAgoText(new Date(now.getTime() - age), translate, now)).toBe(text);
});
