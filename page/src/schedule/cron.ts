// From a cron rule to the pieces that a person sets, and back.
import {
  DEFAULT_SCHEDULE,
  FREQUENCY_STEPS,
  type RepeatUnit,
  type SchedulePreset,
  type ScheduleParts,
} from './scheduleParts';

export function presetCron(choice: SchedulePreset, parts: ScheduleParts): string {
  const { hour, minute, weekdays, monthDay } = parts;
  switch (choice) {
    case 'hourly':
      return `${minute} * * * *`;
    case 'daily':
      return `${minute} ${hour} * * *`;
    case 'weekdays':
      return `${minute} ${hour} * * 1-5`;
    case 'weekly':
      return `${minute} ${hour} * * ${sortedWeekdays(weekdays)}`;
    case 'monthly':
      return `${minute} ${hour} ${monthDay} * *`;
  }
}

/** Null for a rule that cron can't keep evenly. */
export function customScheduleCron(parts: ScheduleParts): string | null {
  const { hour, minute, weekdays, monthDay, frequency, unit } = parts;
  if (!FREQUENCY_STEPS[unit].includes(frequency)) return null;
  const every = frequency === 1 ? '*' : `*/${frequency}`;
  switch (unit) {
    case 'minutes':
      return `${every} * * * *`;
    case 'hours':
      return `0 ${every} * * *`;
    case 'days':
      return `${minute} ${hour} * * *`;
    case 'weeks':
      return `${minute} ${hour} * * ${sortedWeekdays(weekdays)}`;
    case 'months':
      return `${minute} ${hour} ${monthDay} ${every} *`;
  }
}

export const CRON_NUMBER_PATTERN = /^\d+$/;
export const CRON_STEP_PATTERN = /^\*\/(\d+)$/;
export const CRON_WEEKDAYS_PATTERN = /^[0-6](,[0-6])*$/;

export const weekdaysOf = (field: string) => sortedWeekdays(field.split(',').map(Number));

/** Cron reads a missing day as every day: without one it is Monday. */
const sortedWeekdays = (days: readonly number[]): number[] =>
  days.length === 0 ? [1] : [...new Set(days)].toSorted((a, b) => a - b);

const UNKNOWN_RULE: ScheduleParts = { ...DEFAULT_SCHEDULE, choice: 'current' };

export function scheduleFromCron(expression: string): ScheduleParts {
  const rule = expression.trim();
  if (!rule) return DEFAULT_SCHEDULE;
  const fields = rule.split(/\s+/);
  if (fields.length !== 5) return UNKNOWN_RULE;
  const [minuteField, hourField, dayField, monthField, weekdayField] = fields as [
    string,
    string,
    string,
    string,
    string,
  ];
  const isEveryDay = dayField === '*' && monthField === '*' && weekdayField === '*';
  const minute = numberIn(minuteField, 0, 59);

  if (isEveryDay && hourField === '*') {
    if (minute !== null) return { ...DEFAULT_SCHEDULE, choice: 'hourly', minute };
    return every('minutes', stepOf(minuteField));
  }
  const hourStep = stepOf(hourField);
  if (isEveryDay && minuteField === '0' && hourStep !== null) return every('hours', hourStep);

  const hour = numberIn(hourField, 0, 23);
  if (minute === null || hour === null) return UNKNOWN_RULE;
  const at = { ...DEFAULT_SCHEDULE, hour, minute };
  if (dayField === '*' && monthField === '*') {
    if (weekdayField === '*') return { ...at, choice: 'daily' };
    if (weekdayField === '1-5') return { ...at, choice: 'weekdays' };
    if (!CRON_WEEKDAYS_PATTERN.test(weekdayField)) return UNKNOWN_RULE;
    return { ...at, choice: 'weekly', weekdays: weekdaysOf(weekdayField) };
  }
  const monthDay = numberIn(dayField, 1, 31);
  if (monthDay === null || weekdayField !== '*') return UNKNOWN_RULE;
  if (monthField === '*') return { ...at, choice: 'monthly', monthDay };
  return every('months', stepOf(monthField), { hour, minute, monthDay });
}

function every(
  unit: RepeatUnit,
  frequency: number | null,
  more: Partial<ScheduleParts> = {},
): ScheduleParts {
  return frequency !== null && FREQUENCY_STEPS[unit].includes(frequency)
    ? { ...DEFAULT_SCHEDULE, ...more, choice: 'custom', unit, frequency }
    : UNKNOWN_RULE;
}

function numberIn(field: string, low: number, high: number): number | null {
  const value = CRON_NUMBER_PATTERN.test(field) ? Number(field) : NaN;
  return value >= low && value <= high ? value : null;
}

/** A star alone is every single one. */
function stepOf(field: string): number | null {
  if (field === '*') return 1;
  const step = CRON_STEP_PATTERN.exec(field);
  return step && Number(step[1]);
}
