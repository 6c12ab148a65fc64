import type { TranscriptRowModel } from '../../messages/transcriptRow';

/** What the bot said last to one message of the person, if it has said anything yet. */
export function replyTo(rows: readonly TranscriptRowModel[], messageId: string): string | null {
  const asked = rows.findIndex(({ id }) => id === messageId);
  if (asked < 0) return null;
  const following = rows.slice(asked + 1);
  const next = following.findIndex(({ author }) => author === 'USER');
  const texts = following
    .slice(0, next < 0 ? undefined : next)
    .filter(({ author, fromBotId }) => author === 'BOT' && fromBotId === undefined)
    .flatMap(({ parts }) => parts)
    .flatMap((part) => (part.type === 'text' ? part.text : []));
  return texts.at(-1) ?? null;
}
