/*
 * Checks how a message becomes a text and how a language switch settles. The first table calls
 * `formatMessage` directly; the later tests run `createTranslation` on made-up loaders, record
 * each locale that it applies, and let one catalogue arrive when the test says so. That fixes the
 * order in which overlapping requests end.
 */
import type { Locale } from '@tovrane/shared/locale';
import { expect, test } from 'vitest';
import { createTranslation } from './createTranslation';
import { formatMessage, type Message, type MessageCatalog, type MessageValues } from './messages';

/**
 * Each form names itself, so the result shows which one was chosen.
 */
const days: Message = {
  zero: 'zero {count}',
  one: 'one',
  two: 'two',
  few: 'few',
  many: 'many',
  other: 'other {count}',
};

// A `count` given as text, like '1234', chooses no plural form and isn't grouped. Polish puts 5
// under `many`, which that message lacks, so `other` steps in. Values go in literally and in one
// pass: the `$&` and the `{time}` inside a value stay as they are.
test.each<[Locale, Message, MessageValues | undefined, string]>([
  ['en', days, { count: 1 }, 'one'],
  ['en', days, { count: 1234 }, 'other 1,234'],
  ['de', days, { count: 1234 }, 'other 1.234'],
  ['de', days, { count: '1234' }, 'other 1234'],
  ['ar', days, { count: 2 }, 'two'],
  ['ar', days, { count: 3 }, 'few'],
  ['ar', days, { count: 11 }, 'many'],
  ['pl', { one: 'one', other: 'other' }, { count: 5 }, 'other'],
  ['en', days, undefined, 'other {count}'],
  ['en', '{day}s at {time}', { day: '$&{time}' }, '$&{time}s at {time}'],
  ['en', '{bot} wants to run it', { bot: 'A\u202Eda' }, 'Ada wants to run it'],
  // What a person reads from the right must not be torn apart: marks stand around each piece.
  [
    'he',
    '{bot}: {done}/{total}',
    { bot: 'Ada', done: 3, total: 5 },
    '\u2068Ada\u2069: \u20663/5\u2069',
  ],
  ['ar', 'أو اضغط ⌘N', undefined, 'أو اضغط \u2066⌘N\u2069'],
  ['he', 'הרץ <code>npx a-b --c</code>', undefined, 'הרץ <code>npx a-b --c</code>'],
  ['he', 'דורש Node.js 22 ב-Linux', undefined, 'דורש \u2066Node.js 22\u2069 ב-Linux'],
  [
    'he',
    'צולמה {date}{size}',
    { date: '4', size: ' · 2 MB' },
    'צולמה \u20684\u2069 · \u20682 MB\u2069',
  ],
  ['he', '{bot}: Telegram לא עונה', { bot: 'Ada' }, '\u200F\u2068Ada\u2069: Telegram לא עונה'],
  ['he', 'ב-Gmail, Notion ועוד', undefined, 'ב-Gmail,\u200F Notion ועוד'],
  ['he', '{value} KB', { value: '12' }, '\u2066\u206812\u2069 KB\u2069'],
  [
    'ur',
    'https:// یا @{bot}',
    { bot: 'emma' },
    '\u200F\u2066https://\u2069 یا \u2066@\u2068emma\u2069\u2069',
  ],
])('in %s, %j with %j reads "%s"', (locale, message, values, text) => {
  expect(formatMessage(message, values, locale)).toBe(text);
});

function translationOf(catalogs: Partial<Record<Locale, MessageCatalog | 'late' | 'broken'>>) {
  const applied: Locale[] = [];
  let arrive!: () => void;
  // The executor runs at once, so `arrive` is set before anybody can call it.
  const late = new Promise<MessageCatalog>((resolve) => {
    arrive = () => resolve({});
  });
  const loaders = Object.fromEntries(
    Object.entries(catalogs).map(([locale, catalog]) => [
      locale,
      async () => {
        if (catalog === 'late') return late;
        if (catalog === 'broken') throw new Error('no such file');
        return catalog;
      },
    ]),
  );
  const translation = createTranslation(loaders, (locale) => applied.push(locale));
  return { ...translation, applied, arrive };
}

test('a message is shown in the language, else in English, else by its key', async () => {
  const { language, loadLocale } = translationOf({ de: { 'status.idle': 'Bereit' } });
  await loadLocale('de');
  const { translate } = language.get();
  expect(translate('status.idle')).toBe('Bereit');
  // The German catalogue lacks this key, so the English message is used.
  expect(translate('tools.actions', { count: 2 })).toBe('2 actions');
  // @ts-expect-error a misspelt key must not compile
  expect(translate('status.idel', { count: 2 })).toBe('status.idel');
});

test.each<[Locale, Locale]>([
  ['fr', 'fr'],
  ['en', 'en'],
  ['nl', 'en'], // has no catalogue
  ['da', 'en'], // fails, and the page stays as it is
])('asking for %s while German is on its way ends in %s', async (asked, shown) => {
  const { language, loadLocale, applied, arrive } = translationOf({
    de: 'late',
    fr: {},
    da: 'broken',
  });
  // Not awaited: German is request 1 and still pending when the next call becomes request 2.
  const german = loadLocale('de');
  await loadLocale(asked);
  arrive();
  await german;
  expect(language.get().locale).toBe(shown);
  // German arrives last and is dropped as overtaken, even after `da` failed: a failing request has
  // already taken the newest number, so then nothing is applied at all.
  expect(applied).toEqual(asked === 'da' ? [] : [shown]);
});

test('English is there at once, and whoever listens finds the new language in force', () => {
  const { language, loadLocale, applied } = translationOf({});
  const heard: string[] = [];
  // The length is 1 only if `applyLocale` ran before the store told its listeners.
  const stop = language.subscribe(() => heard.push(`${language.get().locale} ${applied.length}`));
  // English has no loader here, so there is nothing to wait for: the switch is done before the
  // call returns.
  void loadLocale('en');
  stop();
  void loadLocale('en');
  expect(heard).toEqual(['en 1']);
});
