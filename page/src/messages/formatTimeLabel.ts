import type { Locale } from '@tovrane/shared/locale';
import { currentLocale } from '../text/translation';

// Making one costs more than formatting hundreds of times.
const formats = new Map<Locale, Intl.DateTimeFormat>();

/** The hour and minute; nothing for a time that can't be read. */
export function formatTimeLabel(time: Date | number | string): string {
  const date = new Date(time);
  if (Number.isNaN(date.getTime())) return '';
  const locale = currentLocale();
  const format =
    formats.get(locale) ?? new Intl.DateTimeFormat(locale, { hour: 'numeric', minute: '2-digit' });
  formats.set(locale, format);
  return format.format(date);
}
