/*
 * Checks how preferred language tags lead to a supported locale, and which locale and timezone
 * names are accepted.
 */
import { expect, test } from 'vitest';
import { isKnownTimezone, isSupportedLocale, matchSupportedLocale } from './locale';

// "yue-HK" is passed over because its language is "yue", not "zh". Malformed tags are skipped too,
// so the last row reaches "ja-JP".
test.each([
  [[], undefined],
  [['fr-CA', 'de'], 'fr'],
  [['yue-HK', 'de'], 'de'],
  [['zh-TW'], 'zh-Hant'],
  [['zh-Hant-CN'], 'zh-Hant'],
  [['zh-SG'], 'zh-Hans'],
  [['zh-Latn', 'fr'], 'zh-Hans'],
  [['nn-NO'], 'nb'],
  [['no'], 'nb'],
  [['iw'], 'he'],
  [['', 'not a tag', 'ja-JP'], 'ja'],
])('preferring %j gives %s', (preferred, locale) => {
  expect(matchSupportedLocale(preferred)).toBe(locale);
});

test('a supported locale is matched with its case', () => {
  // "no" and "zh" can be matched as tags but are not themselves in the list.
  expect(['nb', 'zh-Hans', 'no', 'zh', 'zh-hans', 'EN'].filter(isSupportedLocale)).toEqual([
    'nb',
    'zh-Hans',
  ]);
});

test('only zones that the platform has are known', () => {
  expect(['Europe/Oslo', 'UTC', 'Mars/Olympus'].filter(isKnownTimezone)).toEqual([
    'Europe/Oslo',
    'UTC',
  ]);
});
