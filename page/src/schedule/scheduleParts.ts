import type { MessageKey } from '../text/messages';

/** When something repeats, as the orchestrator keeps it. */
export interface Schedule {
  /** Minute, hour, day of the month, month, day of the week. Empty: not chosen yet. */
  cron: string;
  timezone: string;
  /** The last day on which it may happen. */
  endsOn: string | null;
}

export type SchedulePreset = 'hourly' | 'daily' | 'weekdays' | 'weekly' | 'monthly';

export type RepeatUnit = 'minutes' | 'hours' | 'days' | 'weeks' | 'months';

/** A rule in the pieces that a person sets. */
export interface ScheduleParts {
  /** `none` waits for a choice; `current` is a rule that the pieces can't show, and is left alone. */
  choice: 'none' | 'current' | 'custom' | SchedulePreset;
  hour: number;
  minute: number;
  /** 0 is Sunday. */
  weekdays: readonly number[];
  monthDay: number;
  /** Of a custom rule: every so many units. */
  frequency: number;
  unit: RepeatUnit;
}

/** Where somebody begins who changes from one kind of rule to another. */
export const DEFAULT_SCHEDULE: ScheduleParts = {
  choice: 'none',
  hour: 9,
  minute: 0,
  weekdays: [1],
  monthDay: 1,
  frequency: 1,
  unit: 'days',
};

export const SCHEDULE_PRESETS: readonly { id: SchedulePreset; labelKey: MessageKey }[] = [
  { id: 'hourly', labelKey: 'routines.preset.hourly' },
  { id: 'daily', labelKey: 'routines.preset.daily' },
  { id: 'weekdays', labelKey: 'routines.preset.weekdays' },
  { id: 'weekly', labelKey: 'routines.preset.weekly' },
  { id: 'monthly', labelKey: 'routines.preset.monthly' },
];

/** Cron starts its count anew with each hour, day and year, so only what divides those is even. */
export const FREQUENCY_STEPS: Record<RepeatUnit, readonly number[]> = {
  minutes: [1, 2, 3, 4, 5, 6, 10, 12, 15, 20, 30],
  hours: [1, 2, 3, 4, 6, 8, 12],
  days: [1],
  weeks: [1],
  months: [1, 2, 3, 4, 6, 12],
};

/** What a typed number becomes. The buttons of a number field add or take one: they go a step. */
export function snapFrequency(unit: RepeatUnit, value: number, previous: number): number {
  const steps = FREQUENCY_STEPS[unit];
  if (!Number.isFinite(value)) return previous;
  if (steps.includes(value)) return value;
  if (value === previous + 1) return steps.find((step) => step > previous) ?? steps.at(-1)!;
  if (value === previous - 1) return steps.findLast((step) => step < previous) ?? steps[0]!;
  return steps.reduce((nearest, step) =>
    Math.abs(step - value) < Math.abs(nearest - value) ? step : nearest,
  );
}

const MONTH_DAYS = [31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31];

/** Whether some of its months are too short for its day. They count from January. */
export function skipsMonths({ choice, unit, frequency, monthDay }: ScheduleParts): boolean {
  const isMonthly = choice === 'monthly' || (choice === 'custom' && unit === 'months');
  return isMonthly && MONTH_DAYS.some((days, month) => month % frequency === 0 && days < monthDay);
}
