/*
 * Builds the time zone list: an entry for the device's zone, followed by those of zoneOptions,
 * with timeIn supplying the clock times. They're all worked out from the one moment handed in, so
 * they can be compared with each other.
 */
import type { Locale } from '@tovrane/shared/locale';
import type { SelectOption } from '../../kit/SearchableSelect';
import { readableZone, zoneNameToday } from '../../schedule/zoneNames';
import { zoneOptions } from '../../schedule/zoneOptions';
import type { Translate } from '../../text/createTranslation';

/** Stands for the zone of whichever device is in use. */
export const DEVICE_TIMEZONE = 'auto';

interface Timezones {
  locale: Locale;
  deviceZone: string;
  /** Offered even where the platform doesn't list it. */
  chosenZone: string | null;
  now: Date;
}

export const timezoneOptions = (
  { locale, deviceZone, chosenZone, now }: Timezones,
  t: Translate,
): SelectOption[] => [
  {
    id: DEVICE_TIMEZONE,
    label: t('settings.timezone.autoDetect', { zone: readableZone(deviceZone) }),
    detail: timeIn(deviceZone, locale, now),
    keywords: [deviceZone, zoneNameToday(deviceZone)].join(' '),
  },
  ...zoneOptions(chosenZone, (zone) => timeIn(zone, locale, now)),
];

/**
 * Intl.DateTimeFormat throws a RangeError for a zone it doesn't know, and the empty string lets
 * the entry stay without a time. In 'en', 12:05 UTC on a January day gives 7:05 AM for
 * America/New_York.
 */
function timeIn(timeZone: string, locale: Locale, now: Date): string {
  try {
    const format = new Intl.DateTimeFormat(locale, {
      hour: 'numeric',
      minute: '2-digit',
      timeZone,
    });
    return format.format(now);
  } catch {
    return '';
  }
}
