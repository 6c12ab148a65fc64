// The menu's own texts. The standard menus take theirs from the platform.
import type { Locale } from '@tovrane/shared/locale';

export interface MenuLabels {
  file: string;
  newBot: string;
  newWindow: string;
}

const MENU_LABELS_EN: MenuLabels = {
  file: 'File',
  newBot: 'New Bot',
  newWindow: 'New Window',
};

// prettier-ignore
const MENU_TRANSLATIONS: Record<Exclude<Locale, 'en'>, MenuLabels> = {
  af: { file: 'Lêer', newBot: 'Nuwe bot', newWindow: 'Nuwe venster' },
  ar: { file: 'ملف', newBot: 'بوت جديد', newWindow: 'نافذة جديدة' },
  bn: { file: 'ফাইল', newBot: 'নতুন বট', newWindow: 'নতুন উইন্ডো' },
  cs: { file: 'Soubor', newBot: 'Nový bot', newWindow: 'Nové okno' },
  da: { file: 'Filer', newBot: 'Ny bot', newWindow: 'Nyt vindue' },
  de: { file: 'Datei', newBot: 'Neuer Bot', newWindow: 'Neues Fenster' },
  el: { file: 'Αρχείο', newBot: 'Νέο μποτ', newWindow: 'Νέο παράθυρο' },
  es: { file: 'Archivo', newBot: 'Nuevo bot', newWindow: 'Nueva ventana' },
  fi: { file: 'Tiedosto', newBot: 'Uusi botti', newWindow: 'Uusi ikkuna' },
  fr: { file: 'Fichier', newBot: 'Nouveau bot', newWindow: 'Nouvelle fenêtre' },
  ha: { file: 'Fayil', newBot: 'Sabon Bot', newWindow: 'Sabuwar Taga' },
  he: { file: 'קובץ', newBot: 'בוט חדש', newWindow: 'חלון חדש' },
  hi: { file: 'फ़ाइल', newBot: 'नया बॉट', newWindow: 'नई विंडो' },
  hu: { file: 'Fájl', newBot: 'Új bot', newWindow: 'Új ablak' },
  id: { file: 'Berkas', newBot: 'Bot Baru', newWindow: 'Jendela Baru' },
  it: { file: 'File', newBot: 'Nuovo bot', newWindow: 'Nuova finestra' },
  ja: { file: 'ファイル', newBot: '新しいボット', newWindow: '新しいウィンドウ' },
  ko: { file: '파일', newBot: '새 봇', newWindow: '새 창' },
  mr: { file: 'फाइल', newBot: 'नवा बॉट', newWindow: 'नवी विंडो' },
  nb: { file: 'Fil', newBot: 'Ny bot', newWindow: 'Nytt vindu' },
  nl: { file: 'Bestand', newBot: 'Nieuwe bot', newWindow: 'Nieuw venster' },
  pl: { file: 'Plik', newBot: 'Nowy bot', newWindow: 'Nowe okno' },
  pt: { file: 'Arquivo', newBot: 'Novo bot', newWindow: 'Nova janela' },
  ru: { file: 'Файл', newBot: 'Новый бот', newWindow: 'Новое окно' },
  sv: { file: 'Arkiv', newBot: 'Ny bot', newWindow: 'Nytt fönster' },
  sw: { file: 'Faili', newBot: 'Boti Mpya', newWindow: 'Dirisha Jipya' },
  ta: { file: 'கோப்பு', newBot: 'புதிய பாட்', newWindow: 'புதிய சாளரம்' },
  te: { file: 'ఫైల్', newBot: 'కొత్త బాట్', newWindow: 'కొత్త విండో' },
  th: { file: 'ไฟล์', newBot: 'บอทใหม่', newWindow: 'หน้าต่างใหม่' },
  tr: { file: 'Dosya', newBot: 'Yeni Bot', newWindow: 'Yeni Pencere' },
  uk: { file: 'Файл', newBot: 'Новий бот', newWindow: 'Нове вікно' },
  ur: { file: 'فائل', newBot: 'نیا بوٹ', newWindow: 'نئی ونڈو' },
  vi: { file: 'Tệp', newBot: 'Bot mới', newWindow: 'Cửa sổ mới' },
  'zh-Hans': { file: '文件', newBot: '新建智能体', newWindow: '新建窗口' },
  'zh-Hant': { file: '檔案', newBot: '新增機器人', newWindow: '新增視窗' },
};

export function menuLabels(locale: Locale): MenuLabels {
  return locale === 'en' ? MENU_LABELS_EN : MENU_TRANSLATIONS[locale];
}
