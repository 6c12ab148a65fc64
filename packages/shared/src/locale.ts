// The interface languages and how one of them is chosen.
import { z } from './zod';

export const SUPPORTED_LOCALES = [
  'af',
  'ar',
  'bn',
  'cs',
  'da',
  'de',
  'el',
  'en',
  'es',
  'fi',
  'fr',
  'ha',
  'he',
  'hi',
  'hu',
  'id',
  'it',
  'ja',
  'ko',
  'mr',
  'nb',
  'nl',
  'pl',
  'pt',
  'ru',
  'sv',
  'sw',
  'ta',
  'te',
  'th',
  'tr',
  'uk',
  'ur',
  'vi',
  'zh-Hans',
  'zh-Hant',
] as const;

export const LocaleSchema = z.enum(SUPPORTED_LOCALES);
export type Locale = z.infer<typeof LocaleSchema>;

export const DEFAULT_LOCALE: Locale = 'en';

const RTL_LOCALES: readonly Locale[] = ['ar', 'he', 'ur'];

/**
 * Compares exactly, so "EN" fails. The cast is needed because includes on the literal tuple would
 * accept only a Locale.
 */
export function isSupportedLocale(text: string): text is Locale {
  return (SUPPORTED_LOCALES as readonly string[]).includes(text);
}

export function isRtlLocale(locale: Locale): boolean {
  return RTL_LOCALES.includes(locale);
}

/** The first of a person's preferred language tags that we can serve decides. */
export function matchSupportedLocale(preferred: readonly string[]): Locale | undefined {
  // The person's order wins over closeness: "fr-CA" before "de" gives "fr", though only "de" is an
  // exact entry.
  for (const tag of preferred) {
    const locale = localeOfTag(tag);
    if (locale) return locale;
  }
  return undefined;
}

function localeOfTag(tag: string): Locale | undefined {
  let parsed: Intl.Locale;
  try {
    // Throws a RangeError on a malformed tag such as an empty string, and rewrites old codes, so
    // "iw" arrives below as "he".
    parsed = new Intl.Locale(tag);
  } catch {
    return undefined;
  }
  const { language } = parsed;
  // maximize adds the likely script: "zh-TW" becomes Hant and "zh-SG" Hans. Any other script, such
  // as Latn, also ends as "zh-Hans".
  if (language === 'zh') return parsed.maximize().script === 'Hant' ? 'zh-Hant' : 'zh-Hans';
  // Only "nb" is listed for Norwegian, so the general code and Nynorsk lead there.
  if (language === 'no' || language === 'nn') return 'nb';
  return isSupportedLocale(language) ? language : undefined;
}

export function resolveLocale(chosen?: Locale | null, system?: Locale | null): Locale {
  return chosen ?? system ?? 'en';
}

export function isKnownTimezone(timezone: string): boolean {
  try {
    // The constructor throws a RangeError for a zone it does not know.
    new Intl.DateTimeFormat('en', { timeZone: timezone }).format();
    return true;
  } catch {
    return false;
  }
}
