// What the person's language calls days, months and dates. All are read in UTC, so that
// the zone of this device can't turn one into the next.
import { currentLocale } from '../text/translation';

const DAY_MS = 24 * 60 * 60 * 1000;
const A_SUNDAY = Date.UTC(2023, 0, 1);

const inUtc = (date: number | Date, format: Intl.DateTimeFormatOptions) =>
  new Intl.DateTimeFormat(currentLocale(), { ...format, timeZone: 'UTC' }).format(date);

/** 0 is Sunday, and so is 7. */
export const weekdayName = (day: number, style: 'long' | 'short' = 'long'): string =>
  inUtc(A_SUNDAY + (day % 7) * DAY_MS, { weekday: style });

/** As short as a row of seven buttons needs it. */
export const weekdayShort = (day: number): string =>
  currentLocale() === 'en' ? weekdayName(day).slice(0, 2) : weekdayName(day, 'short');

/** 1 is January. */
export const monthName = (month: number): string =>
  inUtc(Date.UTC(2023, month - 1, 15), { month: 'short' });

export const dateOnlyLabel = (date: string): string =>
  inUtc(new Date(`${date}T12:00:00Z`), { dateStyle: 'medium' });
