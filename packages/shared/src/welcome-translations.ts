import type { Locale } from './locale';
import type { WelcomeCopy } from './welcome-copy';
import { af } from './welcome-translations/af';
import { ar } from './welcome-translations/ar';
import { bn } from './welcome-translations/bn';
import { cs } from './welcome-translations/cs';
import { da } from './welcome-translations/da';
import { de } from './welcome-translations/de';
import { el } from './welcome-translations/el';
import { es } from './welcome-translations/es';
import { fi } from './welcome-translations/fi';
import { fr } from './welcome-translations/fr';
import { ha } from './welcome-translations/ha';
import { he } from './welcome-translations/he';
import { hi } from './welcome-translations/hi';
import { hu } from './welcome-translations/hu';
import { id } from './welcome-translations/id';
import { it } from './welcome-translations/it';
import { ja } from './welcome-translations/ja';
import { ko } from './welcome-translations/ko';
import { mr } from './welcome-translations/mr';
import { nb } from './welcome-translations/nb';
import { nl } from './welcome-translations/nl';
import { pl } from './welcome-translations/pl';
import { pt } from './welcome-translations/pt';
import { ru } from './welcome-translations/ru';
import { sv } from './welcome-translations/sv';
import { sw } from './welcome-translations/sw';
import { ta } from './welcome-translations/ta';
import { te } from './welcome-translations/te';
import { th } from './welcome-translations/th';
import { tr } from './welcome-translations/tr';
import { uk } from './welcome-translations/uk';
import { ur } from './welcome-translations/ur';
import { vi } from './welcome-translations/vi';
import { zhHans } from './welcome-translations/zh-Hans';
import { zhHant } from './welcome-translations/zh-Hant';

/** Each language's copy is a file of its own; without one, English is shown. */
export const WELCOME_TRANSLATIONS: Partial<Record<Exclude<Locale, 'en'>, WelcomeCopy>> = {
  af,
  ar,
  bn,
  cs,
  da,
  de,
  el,
  es,
  fi,
  fr,
  ha,
  he,
  hi,
  hu,
  id,
  it,
  ja,
  ko,
  mr,
  nb,
  nl,
  pl,
  pt,
  ru,
  sv,
  sw,
  ta,
  te,
  th,
  tr,
  uk,
  ur,
  vi,
  'zh-Hans': zhHans,
  'zh-Hant': zhHant,
};
