import type { TaskCard } from '@tovrane/shared/work';
import { currentLocale } from '../text/translation';

const twoDigits = (value: number) => String(value).padStart(2, '0');

/** The day that the person's calendar shows, as the orchestrator writes days. */
export function localDateString(date = new Date()): string {
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
}

/** A day as a person says it, with its year only when that isn't this one. */
export function shortDateLabel(calendarDate: string, now = new Date()): string {
  // Given as numbers, the year 1 would be 1901.
  const day = new Date(`${calendarDate}T00:00`);
  // Of "2026-03", the browser makes a day of its own.
  if (Number.isNaN(day.getTime()) || calendarDate.split('-').length < 3) return calendarDate;
  return day.toLocaleDateString(currentLocale(), {
    month: 'short',
    day: 'numeric',
    ...(day.getFullYear() !== now.getFullYear() && { year: 'numeric' }),
  });
}

export const isOverdue = (
  { dueOn, status }: Pick<TaskCard, 'dueOn' | 'status'>,
  today: string,
): boolean => dueOn !== null && dueOn < today && status !== 'DONE' && status !== 'CANCELLED';

export const daysBefore = (date: Date, days = 14): Date =>
  new Date(date.getTime() - days * 24 * 60 * 60 * 1000);
