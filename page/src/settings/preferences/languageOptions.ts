import type { Locale } from '@tovrane/shared/locale';
import type { SelectOption } from '../../kit/SearchableSelect';
import type { Translate } from '../../text/createTranslation';

/** Stands for the language of the system. */
export const SYSTEM_LANGUAGE = 'system';

export function languageName(language: string, locale: string): string {
  try {
    const name = new Intl.DisplayNames(locale, { type: 'language' }).of(language) ?? language;
    const [first = ''] = name;
    return first.toLocaleUpperCase(locale) + name.slice(first.length);
  } catch {
    return language;
  }
}

/** Each in its own words, so that it's found by whoever can't read the current ones. */
export function languageOptions(
  languages: readonly Locale[],
  locale: Locale,
  t: Translate,
): SelectOption[] {
  const { compare } = new Intl.Collator(locale);
  const options = languages.map((language) => ({
    id: language,
    label: languageName(language, language),
    detail: languageName(language, locale),
    keywords: `${languageName(language, 'en')} ${language}`,
  }));
  return [
    { id: SYSTEM_LANGUAGE, label: t('settings.language.followSystem') },
    ...options.toSorted((one, other) => compare(one.detail, other.detail)),
  ];
}
