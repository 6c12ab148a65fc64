import type { Locale } from '@tovrane/shared/locale';
import { currentLocale } from '../text/translation';

/** Writes dates in the interface's language; nothing for one that can't be read. */
export function dateFormat(options: Intl.DateTimeFormatOptions) {
  // Making a format costs more than using it hundreds of times.
  const formats = new Map<Locale, Intl.DateTimeFormat>();
  return (time: Date | number | string): string => {
    const date = new Date(time);
    if (Number.isNaN(date.getTime())) return '';
    const locale = currentLocale();
    const format = formats.get(locale) ?? new Intl.DateTimeFormat(locale, options);
    formats.set(locale, format);
    return format.format(date);
  };
}
