import { expect, test } from 'vitest';
import { customScheduleCron, presetCron, scheduleFromCron } from './cron';
import {
  DEFAULT_SCHEDULE,
  FREQUENCY_STEPS,
  skipsMonths,
  snapFrequency,
  type RepeatUnit,
  type ScheduleParts,
} from './scheduleParts';

test.each<[string, Partial<ScheduleParts>]>([
  [' ', {}],
  ['05 * * * *', { choice: 'hourly', minute: 5 }],
  ['30 7 * * *', { choice: 'daily', hour: 7, minute: 30 }],
  ['0 9 * * 1-5', { choice: 'weekdays' }],
  ['0 9 * * 1,2,3,4,5', { choice: 'weekly', weekdays: [1, 2, 3, 4, 5] }],
  ['30  8 * *\t3,1,1', { choice: 'weekly', hour: 8, minute: 30, weekdays: [1, 3] }],
  ['0 9 31 * *', { choice: 'monthly', monthDay: 31 }],
  ['* * * * *', { choice: 'custom', unit: 'minutes' }],
  ['*/15 * * * *', { choice: 'custom', unit: 'minutes', frequency: 15 }],
  ['0 */6 * * *', { choice: 'custom', unit: 'hours', frequency: 6 }],
  [
    '5 8 2 */3 *',
    { choice: 'custom', unit: 'months', frequency: 3, hour: 8, minute: 5, monthDay: 2 },
  ],
  ...[
    '*/7 * * * *',
    '0 */5 * * *',
    '15 */2 * * *',
    '0 9 1 1 *',
    '0 24 * * *',
    '60 * * * *',
    '0 9 * * 7',
    '0 9 * * 1,2-4',
    '0 9 0 * *',
    '0 9 1 * 1',
    '0 9 * */2 *',
    '* 9 * * *',
    '0 0 9 * * *',
    'daily',
  ].map((unknown): [string, Partial<ScheduleParts>] => [unknown, { choice: 'current' }]),
])('“%s” is set as %j', (expression, parts) => {
  expect(scheduleFromCron(expression)).toEqual({ ...DEFAULT_SCHEDULE, ...parts });
});

test.each([
  ['0 9 28 * *', false],
  ['0 9 29 * *', true],
  ['0 9 30 */2 *', false],
  ['0 9 31 */2 *', true],
  ['0 9 31 */6 *', false],
  ['0 9 * * *', false],
])('“%s” skips months: %s', (expression, isSkipping) => {
  expect(skipsMonths(scheduleFromCron(expression))).toBe(isSkipping);
});

test('a weekly rule without a day is for Monday, and an uneven one is none', () => {
  expect(presetCron('weekly', { ...DEFAULT_SCHEDULE, weekdays: [] })).toBe('0 9 * * 1');
  expect(customScheduleCron({ ...DEFAULT_SCHEDULE, frequency: 2 })).toBeNull();
});

const pick = <Item>(items: readonly Item[]): Item =>
  items[Math.floor(Math.random() * items.length)]!;
const upTo = (high: number) => Math.floor(Math.random() * (high + 1));

/** Every value that a field of a rule stands for. */
function valuesOf(field: string, low: number, high: number): number[] {
  const all = Array.from({ length: high - low + 1 }, (_, place) => low + place);
  return all.filter((value) =>
    field.split(',').some((part) => {
      const [range = '', step] = part.split('/');
      const [from, to = from] = range === '*' ? [low, high] : range.split('-').map(Number);
      return value >= from! && value <= to! && (value - from!) % Number(step ?? 1) === 0;
    }),
  );
}

const timesOf = (rule: string) =>
  rule
    .split(' ')
    .map((field, place) => valuesOf(field, [0, 0, 1, 1, 0][place]!, [59, 23, 31, 12, 6][place]!));

test('whatever the pieces can show happens at the same times after it was set anew', () => {
  let shown = 0;
  for (let round = 0; round < 5000; round++) {
    const days = Array.from({ length: 1 + upTo(3) }, () => upTo(6)).join(',');
    const rule = [
      pick(['*', '0', String(upTo(59)), `*/${1 + upTo(30)}`]),
      pick(['*', String(upTo(23)), `*/${1 + upTo(12)}`]),
      pick(['*', '*', String(1 + upTo(30))]),
      pick(['*', '*', `*/${1 + upTo(12)}`, String(1 + upTo(11))]),
      pick(['*', '*', '1-5', days]),
    ].join(' ');
    const parts = scheduleFromCron(rule);
    if (parts.choice === 'none' || parts.choice === 'current') continue;
    shown += 1;
    const again =
      parts.choice === 'custom' ? customScheduleCron(parts) : presetCron(parts.choice, parts);
    expect(timesOf(again!), `${rule} became ${again}`).toEqual(timesOf(rule));
  }
  expect(shown).toBeGreaterThan(500);
});

test('every rule that can be set can be set again', () => {
  const rules = (Object.keys(FREQUENCY_STEPS) as RepeatUnit[]).flatMap((unit) =>
    FREQUENCY_STEPS[unit].map((frequency) =>
      customScheduleCron({ ...DEFAULT_SCHEDULE, unit, frequency }),
    ),
  );
  expect(rules.filter((rule) => scheduleFromCron(rule!).choice === 'current')).toEqual([]);
});

test.each<[RepeatUnit, number, number, number]>([
  ['minutes', 6, 7, 10],
  ['minutes', 10, 7, 6],
  ['minutes', 10, 9, 6],
  ['minutes', 10, 14, 15],
  ['hours', 1, 5, 4],
  ['months', 4, NaN, 4],
])('every %s: from %d, %d becomes %d', (unit, previous, value, step) => {
  expect(snapFrequency(unit, value, previous)).toBe(step);
});
