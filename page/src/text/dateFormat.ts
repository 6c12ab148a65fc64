import { isRtlLocale } from '@tovrane/shared/locale';
import { setTimeApart } from './setApart';
import { currentLanguage, currentLocale } from './translation';

/** Writes dates in the interface's language; nothing for one that can't be read. */
export function dateFormat(options: Intl.DateTimeFormatOptions) {
  // Making a format costs more than using it hundreds of times. It keeps the zone it was made in.
  let madeFor: object;
  let format: Intl.DateTimeFormat;
  return (time: Date | number | string): string => {
    const date = new Date(time);
    if (Number.isNaN(date.getTime())) return '';
    const language = currentLanguage();
    if (madeFor !== language) format = new Intl.DateTimeFormat(currentLocale(), options);
    madeFor = language;
    const text = format.format(date);
    return isRtlLocale(currentLocale()) ? setTimeApart(text) : text;
  };
}

/** "Mar 4" */
export const dayText = dateFormat({ month: 'short', day: 'numeric' });

/** "Mar 4, 2026, 9:30 AM" */
export const formatDateTime = dateFormat({ dateStyle: 'medium', timeStyle: 'short' });
