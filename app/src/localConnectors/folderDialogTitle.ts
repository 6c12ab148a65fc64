// What the system's folder dialog says above the folders: whoever lends one has to see for whom.
import type { Locale } from '@tovrane/shared/locale';

/**
 * Record<Locale, string> makes a locale without a title a compile error. Every text needs {server}
 * exactly once, wherever its grammar wants it: folderDialogTitle replaces only the first
 * occurrence, so a second would be shown literally. What goes in is the host of the parsed
 * address, with a port that isn't the scheme's default but without scheme or path. For localhost
 * on port 5173 the English title becomes "Lend a folder to localhost:5173". An address that
 * doesn't parse gives no title at all.
 */
const TITLES: Record<Locale, string> = {
  af: 'Leen ’n vouer aan {server}',
  ar: 'إعارة مجلد إلى {server}',
  bn: '{server}-কে একটি ফোল্ডার ধার দিন',
  cs: 'Půjčit složku serveru {server}',
  da: 'Udlån en mappe til {server}',
  de: 'Einen Ordner an {server} verleihen',
  el: 'Δανεισμός φακέλου στον διακομιστή {server}',
  en: 'Lend a folder to {server}',
  es: 'Prestar una carpeta a {server}',
  fi: 'Lainaa kansio palvelimelle {server}',
  fr: 'Prêter un dossier à {server}',
  ha: 'Ba da aron babban fayil ga {server}',
  he: 'השאלת תיקייה לשרת {server}',
  hi: '{server} को एक फ़ोल्डर उधार दें',
  hu: 'Mappa kölcsönadása a következőnek: {server}',
  id: 'Pinjamkan folder ke {server}',
  it: 'Presta una cartella a {server}',
  ja: '{server} にフォルダーを貸し出す',
  ko: '{server}에 폴더 빌려주기',
  mr: '{server} ला एक फोल्डर उसना द्या',
  nb: 'Lån ut en mappe til {server}',
  nl: 'Een map uitlenen aan {server}',
  pl: 'Użycz folderu serwerowi {server}',
  pt: 'Emprestar uma pasta a {server}',
  ru: 'Предоставить папку серверу {server}',
  sv: 'Låna ut en mapp till {server}',
  sw: 'Ruhusu {server} itumie folda',
  ta: '{server}-க்கு ஒரு கோப்புறையை இரவல் கொடுங்கள்',
  te: '{server}కు ఒక ఫోల్డర్‌ను అరువు ఇవ్వండి',
  th: 'ให้ {server} ยืมโฟลเดอร์',
  tr: '{server} sunucusuna bir klasör ödünç ver',
  uk: 'Надати теку серверу {server}',
  ur: 'فولڈر {server} کو ادھار دیں',
  vi: 'Cho {server} mượn một thư mục',
  'zh-Hans': '将文件夹借给 {server}',
  'zh-Hant': '將資料夾借給 {server}',
};

/** Undefined while no server is known. */
export const folderDialogTitle = (locale: Locale, address: string): string | undefined =>
  URL.canParse(address) ? TITLES[locale].replace('{server}', new URL(address).host) : undefined;
