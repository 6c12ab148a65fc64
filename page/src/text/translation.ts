// The page's texts. A view takes them through `useT`, so that it follows the
// language; `translate` gives the text in the language of the moment.
import { isRtlLocale, type Locale } from '@tovrane/shared/locale';
import { setAppLocale } from '../bridge/bridgeClients';
import { useStore } from '../store/store';
import { createTranslation, type Translate } from './createTranslation';
import { LOCALE_LOADERS } from './localeLoaders';

const { language, loadLocale } = createTranslation(LOCALE_LOADERS, applyDocumentLocale);

export { loadLocale };

export const translate: Translate = (key, values) => language.get().translate(key, values);

export const currentLocale = (): Locale => language.get().locale;

/** For texts that no view writes; views follow the language by themselves. */
export const onLocaleChange = language.subscribe;

export const useT = (): Translate => useStore(language).translate;

export const useLocale = (): Locale => useStore(language).locale;

function applyDocumentLocale(locale: Locale): void {
  if (typeof document === 'undefined') return;
  document.documentElement.lang = locale;
  document.documentElement.dir = isRtlLocale(locale) ? 'rtl' : 'ltr';
  setAppLocale(locale);
}
