import type { Locale } from '@tovrane/shared/locale';
import type { SelectOption } from '../../kit/SearchableSelect';
import { zoneNameToday } from '../../schedule/zoneNames';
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

const readable = (zone: string) => zone.replaceAll('_', ' ');

export function timezoneOptions(
  { locale, deviceZone, chosenZone, now }: Timezones,
  t: Translate,
): SelectOption[] {
  const times = new Map<string, string>();
  const option = (id: string, zone: string, label: string): SelectOption => ({
    id,
    label,
    keywords: [zone, zoneNameToday(zone)].join(' '),
    // Read only for the rows in sight: all 400 together would hold up the opening list.
    get detail() {
      const time = times.get(zone) ?? timeIn(zone, locale, now);
      times.set(zone, time);
      return time;
    },
  });

  const zones = new Set(['UTC', ...Intl.supportedValuesOf('timeZone')]);
  if (chosenZone !== null) zones.add(chosenZone);
  return [
    option(
      DEVICE_TIMEZONE,
      deviceZone,
      t('settings.timezone.autoDetect', { zone: readable(deviceZone) }),
    ),
    ...Array.from(zones)
      .toSorted(new Intl.Collator('en').compare)
      .map((zone) => option(zone, zone, readable(zone))),
  ];
}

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
