/*
 * Checks which region's date order is picked for a language from a list of preferences, by
 * formatting one fixed day.
 */
import type { Locale } from '@tovrane/shared/locale';
import { expect, test } from 'vitest';
import { regionalLocale } from './regionalLocale';

test.each<[Locale, string[], string]>([
  ['en', ['en-GB', 'en-US', 'en'], '03/04/2027'],
  ['en', ['de-DE', 'en-AU'], '03/04/2027'],
  ['en', ['de-DE'], '4/3/2027'],
  ['fr', ['fr-CA'], '2027-04-03'],
  // There they would count the days from the Hijra.
  ['ar', ['ar-SA'], new Intl.DateTimeFormat('ar').format(new Date(2027, 3, 3))],
])('the third of April, in %s of %j', (locale, preferred, day) => {
  // Undefined falls back to the bare language: "en" with only "de-DE" gives 4/3/2027.
  const format = new Intl.DateTimeFormat(regionalLocale(locale, preferred) ?? locale);
  expect(format.format(new Date(2027, 3, 3))).toBe(day);
});
