import { SUPPORTED_LOCALES, type Locale } from '@tovrane/shared/locale';
import type { MessageCatalog } from './messages';

export type LocaleLoaders = Partial<Record<Locale, () => Promise<MessageCatalog>>>;

const files = import.meta.glob<MessageCatalog>(
  ['../../../locales/*.json', '!**/{en,package,tsconfig}.json'],
  { import: 'default' },
);

/** A language is offered as soon as its file lies in `locales/`, and fetched when it is chosen. */
export const LOCALE_LOADERS: LocaleLoaders = Object.fromEntries(
  SUPPORTED_LOCALES.flatMap((locale) => {
    const load = files[`../../../locales/${locale}.json`];
    return load ? [[locale, load]] : [];
  }),
);

export const AVAILABLE_LOCALES: readonly Locale[] = SUPPORTED_LOCALES.filter(
  (locale) => locale === 'en' || locale in LOCALE_LOADERS,
);
