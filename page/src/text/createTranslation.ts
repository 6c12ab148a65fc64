import type { Locale } from '@tovrane/shared/locale';
import { createStore, type Store } from '../store/store';
import type { LocaleLoaders } from './localeLoaders';
import {
  ENGLISH_CATALOG,
  formatMessage,
  type MessageCatalog,
  type MessageKey,
  type MessageValues,
} from './messages';

export type Translate = (key: MessageKey, values?: MessageValues) => string;

export interface Language {
  locale: Locale;
  catalog: MessageCatalog;
  /** A new function for each switch, so that what a view remembers by it is made anew. */
  translate: Translate;
}

const english = languageOf('en', ENGLISH_CATALOG);

export function createTranslation(
  loaders: LocaleLoaders,
  applyLocale: (locale: Locale) => void,
): {
  language: Store<Language>;
  loadLocale: (locale: Locale) => Promise<void>;
  /** For when the same texts tell of another day or another hour. */
  sayAnew: () => void;
} {
  const language = createStore(english);
  let newestRequest = 0;

  /** Settles when the switch is done, overtaken by a newer request, or failed; it never rejects. */
  async function loadLocale(locale: Locale): Promise<void> {
    newestRequest += 1;
    const request = newestRequest;
    const load = loaders[locale];
    let next = english;
    if (load) {
      try {
        next = languageOf(locale, await load());
      } catch {
        return;
      }
    }
    if (request !== newestRequest) return;
    applyLocale(next.locale);
    language.set(next);
  }

  return {
    language,
    loadLocale,
    sayAnew() {
      const { locale, catalog } = language.get();
      language.set(languageOf(locale, catalog));
    },
  };
}

function languageOf(locale: Locale, catalog: MessageCatalog): Language {
  return {
    locale,
    catalog,
    translate(key, values) {
      const message = catalog[key] ?? ENGLISH_CATALOG[key];
      return message === undefined ? key : formatMessage(message, values, locale);
    },
  };
}
