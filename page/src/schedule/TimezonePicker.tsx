import type { Locale } from '@tovrane/shared/locale';
import { useMemo } from 'react';
import { CaptionedField } from '../kit/CaptionedField';
import { SearchableSelect } from '../kit/SearchableSelect';
import { useLocale, useT } from '../text/translation';
import { isKnownZone } from './zoneDates';
import { zoneOptions } from './zoneOptions';

interface TimezonePickerProps {
  value: string;
  onChange(timezone: string): void;
}

/** A zone, found by its city or by how far it is from Greenwich. */
export function TimezonePicker({ value, onChange }: TimezonePickerProps) {
  const t = useT();
  const locale = useLocale();
  const items = useMemo(() => timeZoneChoices(value, locale), [value, locale]);
  return (
    <CaptionedField caption={t('routines.routineScheduleFields.timezone')}>
      <SearchableSelect
        label={t('routines.routineScheduleFields.timezone')}
        value={value}
        items={items}
        searchPlaceholder={t('routines.routineScheduleFields.searchACityOrGmt')}
        searchLabel={t('routines.routineScheduleFields.searchTimezones')}
        searchName="timezone-search"
        listLabel={t('routines.routineScheduleFields.timezones')}
        emptyText={t('routines.routineScheduleFields.noMatchingTimezone')}
        onChange={onChange}
        fullWidth
      />
    </CaptionedField>
  );
}

const timeZoneChoices = (value: string, locale: Locale) =>
  zoneOptions(isKnownZone(value) ? value : null, (zone) => offsetOf(zone, locale));

function offsetOf(timeZone: string, locale: Locale): string {
  const format = new Intl.DateTimeFormat(locale, { timeZone, timeZoneName: 'shortOffset' });
  return format.formatToParts().find(({ type }) => type === 'timeZoneName')?.value ?? '';
}
