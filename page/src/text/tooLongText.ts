import type { Translate } from './createTranslation';

/** A field of several lines takes the whole text, or nobody would notice that its end is missing. */
export const tooLongText = (text: string, max: number, t: Translate): string | null =>
  text.length > max ? t('bots.textTooLong', { max }) : null;
