import type { Locale } from '@tovrane/shared/locale';

/**
 * The language as it is written where the person lives: "3/4" is in April in Britain, and in March
 * in America. Only the order of day and month, and the week's first day, are the region's; digits and
 * calendar stay those of the language. Undefined where the person names no region of it.
 */
export function regionalLocale(locale: Locale, preferred: readonly string[]): string | undefined {
  const region = preferred.find((tag) => tag.startsWith(`${locale}-`));
  if (region === undefined) return undefined;
  const { calendar, numberingSystem } = new Intl.DateTimeFormat(locale).resolvedOptions();
  const own = new Intl.DateTimeFormat(region).resolvedOptions();
  if (own.calendar === calendar && own.numberingSystem === numberingSystem) return region;
  return new Intl.Locale(region, { calendar, numberingSystem }).toString();
}
