import type { Locale } from '@tovrane/shared/locale';

/** One text, or one for each plural form. */
export type Message = string | Record<string, string>;

export type Catalogue = Record<string, Message>;

/** The catalogue with the message right behind another one; undefined where that one is missing. */
export function placeText(
  catalogue: Catalogue,
  after: string,
  key: string,
  message: Message,
): Catalogue | undefined {
  const others = Object.entries(catalogue).filter(([other]) => other !== key);
  const place = others.findIndex(([other]) => other === after);
  if (place === -1) return undefined;
  return Object.fromEntries(others.toSpliced(place + 1, 0, [key, message]));
}

const FORMS = ['zero', 'one', 'two', 'few', 'many', 'other'] as const;

/** What a translator has to fill in: as many forms as the language has. */
export function emptyMessage(english: Message, locale: Locale): Message {
  if (typeof english === 'string') return '';
  const { pluralCategories } = new Intl.PluralRules(locale).resolvedOptions();
  const forms = FORMS.filter((form) => pluralCategories.includes(form));
  return Object.fromEntries(forms.map((form) => [form, '']));
}

export const isTranslated = (message: Message): boolean =>
  typeof message === 'string' ? message !== '' : !Object.values(message).includes('');
