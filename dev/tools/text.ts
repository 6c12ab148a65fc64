// npm run text: a new text in every language, in one go.
import { isSupportedLocale, SUPPORTED_LOCALES, type Locale } from '@tovrane/shared/locale';
import { readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { emptyMessage, isTranslated, placeText, type Catalogue, type Message } from './placeText';

const USAGE = `npm run text -- <after> <key> "<English>" [<language>="<translation>" …]

Puts a text behind another one in all catalogues, and tells which languages still need it.
Run again, it adds the translations that are given and keeps the others.
A text with plural forms is written as '{ "one": "…", "other": "…" }'.`;

const [after, key, english, ...translations] = process.argv.slice(2);
if (!after || !key || !english) end(USAGE);

const given = new Map<Locale, Message>([['en', messageOf(english)]]);
for (const translation of translations) {
  const [, locale = '', text = ''] = /^([\w-]+)=(.*)$/s.exec(translation) ?? [];
  if (!isSupportedLocale(locale)) end(`Which language is this for? ${translation}`);
  given.set(locale, messageOf(text));
}

const catalogues = SUPPORTED_LOCALES.map((locale) => {
  const file = path.resolve(import.meta.dirname, `../../locales/${locale}.json`);
  const before: Catalogue = JSON.parse(readFileSync(file, 'utf8'));
  const message = given.get(locale) ?? before[key] ?? emptyMessage(given.get('en')!, locale);
  const catalogue =
    placeText(before, after, key, message) ?? end(`There is no other text "${after}".`);
  return { locale, file, message, catalogue };
});
for (const { file, catalogue } of catalogues) {
  writeFileSync(file, `${JSON.stringify(catalogue, null, 2)}\n`);
}
const lacking = catalogues.filter(({ message }) => !isTranslated(message));
console.log(
  lacking.length === 0
    ? 'Every language has it.'
    : `Still to be translated: ${lacking.map(({ locale }) => locale).join(' ')}`,
);

function messageOf(text: string): Message {
  return /^\{\s*"/.test(text) ? JSON.parse(text) : text;
}

function end(reason: string): never {
  console.error(reason);
  process.exit(1);
}
