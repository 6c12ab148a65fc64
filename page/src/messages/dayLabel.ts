import { dateFormat } from '../text/dateFormat';
import { translate } from '../text/translation';

const formatDate = dateFormat({ month: 'short', day: 'numeric', year: 'numeric' });

const DAY_MS = 24 * 60 * 60 * 1000;

export const startOfDay = (time: Date | number): number => new Date(time).setHours(0, 0, 0, 0);

/** "Today", "Yesterday" or the date; nothing for a time that can't be read. */
export function dayLabel(time: Date | number | string, now = Date.now()): string {
  // Days on which the clocks change are an hour longer or shorter.
  const daysAgo = Math.round((startOfDay(now) - startOfDay(new Date(time))) / DAY_MS);
  if (daysAgo === 0) return translate('date.today');
  if (daysAgo === 1) return translate('date.yesterday');
  return formatDate(time);
}
