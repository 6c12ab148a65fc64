// The page's texts. A view takes them through `useT`, so that it follows the
// language; `translate` gives the text in the language of the moment.
import { isRtlLocale, type Locale } from '@tovrane/shared/locale';
import { setAppLocale } from '../bridge/bridgeClients';
import { useStore } from '../store/store';
import { createTranslation, type Translate } from './createTranslation';
import { LOCALE_LOADERS } from './localeLoaders';

const { language, loadLocale, sayAnew } = createTranslation(LOCALE_LOADERS, applyDocumentLocale);

export { loadLocale, sayAnew };

export const translate: Translate = (key, values) => language.get().translate(key, values);

export const currentLocale = (): Locale => language.get().locale;

/** Another one whenever all texts have to be said anew: in another language, on another day or elsewhere. */
export const currentLanguage = (): object => language.get();

/** For texts that no view writes; views follow the language by themselves. */
export const onLanguageChange = language.subscribe;

export const useT = (): Translate => useStore(language).translate;

export const useLocale = (): Locale => useStore(language).locale;

function applyDocumentLocale(locale: Locale): void {
  if (typeof document === 'undefined') return;
  document.documentElement.lang = locale;
  document.documentElement.dir = isRtlLocale(locale) ? 'rtl' : 'ltr';
  setAppLocale(locale);
}
