// What the catalogues hold, and how one of their messages becomes a text.
import english from '@tovrane/locales/en.json';
import { isRtlLocale, type Locale } from '@tovrane/shared/locale';
import { setTechnicalApart, setValueApart } from './setApart';

export type MessageKey = keyof typeof english;

/** One text for each plural category that the language has. */
type PluralMessage = Partial<Record<Intl.LDMLPluralRule, string>> & { other: string };
export type Message = string | PluralMessage;

/** A translation may lack messages: they show in English. */
export type MessageCatalog = Readonly<Partial<Record<MessageKey, Message>>>;

/** Numbers are written as the language writes them, and `count` chooses the plural form. */
export type MessageValues = Readonly<Record<string, string | number>>;

export const ENGLISH_CATALOG: Readonly<Record<MessageKey, Message>> = english;

/** A name that holds one of these would turn the rest of the sentence round with it. */
const TURNING_ROUND = /[\u202A-\u202E]/g;

export function formatMessage(
  message: Message,
  values: MessageValues | undefined,
  locale: Locale,
): string {
  const isRtl = isRtlLocale(locale);
  const written =
    typeof message === 'string' ? message : pluralForm(message, values?.count, locale);
  const text = isRtl ? setTechnicalApart(written) : written;
  if (!values) return text;
  return text.replaceAll(/\{(\w+)\}/g, (placeholder, name: string) => {
    const value = values[name];
    if (typeof value === 'number') return value.toLocaleString(locale);
    if (value === undefined) return placeholder;
    const readable = value.replaceAll(TURNING_ROUND, '');
    return isRtl ? setValueApart(readable) : readable;
  });
}

function pluralForm(message: PluralMessage, count: unknown, locale: Locale): string {
  if (typeof count !== 'number') return message.other;
  return message[new Intl.PluralRules(locale).select(count)] ?? message.other;
}
