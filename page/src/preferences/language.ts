/*
 * Keeps the chosen language and loads its texts. A stored choice is resolved together with the
 * system's language, and the same loading path serves startup and a later change.
 */
import {
  isSupportedLocale,
  matchSupportedLocale,
  resolveLocale,
  type Locale,
} from '@tovrane/shared/locale';
import { useStore } from '../store/store';
import { loadLocale } from '../text/translation';
import { createPreference } from './createPreference';

/** Null follows the system. */
type LanguageChoice = Locale | null;

const language = createPreference<LanguageChoice>({
  key: 'tovrane.appearance.language',
  // Text that isn't a supported locale counts as no choice, so a stale entry falls back to the
  // system.
  parse: (text) => (text !== null && isSupportedLocale(text) ? text : null),
  format: (choice) => choice,
});

export const storedLanguage = language.get;

export const useLanguagePreference = (): LanguageChoice => useStore(language);

export function systemLanguage(preferred: readonly string[] = navigator.languages): Locale {
  return matchSupportedLocale(preferred) ?? 'en';
}

/** Settles when the texts have arrived, or when it's clear that they won't. */
export function loadStartupLocale(): Promise<void> {
  return loadLocale(resolveLocale(storedLanguage(), systemLanguage()));
}

export function setLanguagePreference(choice: LanguageChoice): Promise<void> {
  // Has to come first, because loading reads the choice back from the preference.
  language.set(choice);
  return loadStartupLocale();
}
