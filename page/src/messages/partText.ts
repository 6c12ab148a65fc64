import type { Message } from '@ag-ui/core';
import { sanitizePublicSpeech, stripControlBlocks } from '@tovrane/shared/public-speech';
import { oncePerObject } from './oncePerObject';
import type { TranscriptPart } from './transcriptRow';

/** A message as people read it: the person's own words as typed, a bot's without its asides. */
const cleanMessageText = (text: string, verbatim = false): string =>
  verbatim ? stripControlBlocks(text) : sanitizePublicSpeech(text);

/** What a part says; empty for one that isn't text. */
export const partText = oncePerObject((part: TranscriptPart): string =>
  'text' in part ? cleanMessageText(part.text, part.type === 'text' && part.verbatim) : '',
);

/** All that a message says, without what its bot only thought. */
export const spokenTexts = (parts: readonly TranscriptPart[]): string[] =>
  parts.flatMap((part) => (part.type === 'reasoning-block' ? [] : partText(part) || []));

/** The texts of a message's content. */
export function messageTexts({ content }: Message): string[] {
  if (typeof content === 'string') return content ? [content] : [];
  if (!Array.isArray(content)) return [];
  return content.flatMap((element) =>
    element.type === 'text' && typeof element.text === 'string' ? [element.text] : [],
  );
}

/** Whether a bot says something here that people read. */
export const hasPublicText = oncePerObject(
  (message: Message): boolean =>
    message.role === 'assistant' &&
    messageTexts(message).some((text) => sanitizePublicSpeech(text).trim() !== ''),
);
