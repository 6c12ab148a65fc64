// Emoji are made with such characters too, and can be seen.
const EMOJI =
  /\p{Extended_Pictographic}[\uFE0F\p{Emoji_Modifier}]*(?:\u200D\p{Extended_Pictographic}[\uFE0F\p{Emoji_Modifier}]*)*|[\d#*]\uFE0F\u20E3/u;
// Between letters like these, a joiner tells how they are written: half of Persian's words have one.
const JOINED = 'Arabic Devanagari Bengali Gujarati Tamil Telugu Malayalam Sinhala'.replaceAll(
  /(\w+) ?/g,
  '\\p{Script=$1}',
);
const JOINER = `[\\u200C\\u200D](?<=[${JOINED}].)(?=[${JOINED}])`;
const HIDDEN =
  /[\p{Default_Ignorable_Code_Point}\p{Zl}\p{Zp}\uFFF9-\uFFFB\u2800]|[^\P{Cc}\t\n\r]|\r(?!\n)/u;
const EITHER = new RegExp(`${EMOJI.source}|${JOINER}|(${HIDDEN.source})`, 'gu');

/**
 * Writes characters that can't be seen, or that turn the text around them, as their codes: with
 * them, a command can look like another one.
 */
export const showHiddenCharacters = (text: string): string =>
  text.replaceAll(EITHER, (found: string, hidden?: string) =>
    hidden === undefined ? found : `[U+${codeOf(hidden)}]`,
  );

const codeOf = (character: string) =>
  (character.codePointAt(0) ?? 0).toString(16).toUpperCase().padStart(4, '0');
