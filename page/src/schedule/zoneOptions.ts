import type { SelectOption } from '../kit/SearchableSelect';
import { readableZone, zoneNameToday } from './zoneNames';

/** Every zone that the platform lists, and the chosen one even if it doesn't. */
export function zoneOptions(
  chosen: string | null,
  detailOf: (zone: string) => string,
): SelectOption[] {
  const zones = new Set(['UTC', ...Intl.supportedValuesOf('timeZone')]);
  if (chosen !== null) zones.add(chosen);
  const details = new Map<string, string>();
  return [...zones].toSorted(new Intl.Collator('en').compare).map((zone) => ({
    id: zone,
    label: readableZone(zone),
    keywords: zoneNameToday(zone),
    // Read only for the rows in sight: all 400 together would hold up the opening list.
    get detail() {
      const detail = details.get(zone) ?? detailOf(zone);
      details.set(zone, detail);
      return detail;
    },
  }));
}
