import { useEffect, type ReactNode } from 'react';
import { I18nProvider } from 'react-aria-components/I18nProvider';
import { setAppLocale } from '../bridge/bridgeClients';
import { useLocale } from './translation';

/** Lets the controls inside it speak, format and lay out in the page's language. */
export function LocaleRoot({ children }: { children: ReactNode }) {
  const locale = useLocale();

  // All windows share one menu, which follows the window in front.
  useEffect(() => {
    const tellMenu = () => setAppLocale(locale);
    window.addEventListener('focus', tellMenu);
    return () => window.removeEventListener('focus', tellMenu);
  }, [locale]);

  // The controls file their own Chinese texts by region: by script they find the simplified ones.
  const controlsLocale = locale === 'zh-Hant' ? 'zh-TW' : locale;
  return <I18nProvider locale={controlsLocale}>{children}</I18nProvider>;
}
