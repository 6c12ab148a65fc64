import { stopReasonText } from '../../messages/stopReasonText';
import type { TranscriptRowModel } from '../../messages/transcriptRow';

/** What the bot said last to one message of the person, unless it was stopped in the middle. */
export function replyTo(rows: readonly TranscriptRowModel[], messageId: string): string | null {
  const asked = rows.findIndex(({ id }) => id === messageId);
  if (asked < 0) return null;
  const following = rows.slice(asked + 1);
  const next = following.findIndex(({ author }) => author === 'USER');
  const replies = following
    .slice(0, next < 0 ? undefined : next)
    .filter(({ author, fromBotId }) => author === 'BOT' && fromBotId === undefined);
  if (replies.some(({ stopReason }) => stopReasonText(stopReason) !== null)) return null;
  const texts = replies
    .flatMap(({ parts }) => parts)
    .flatMap((part) => (part.type === 'text' ? part.text : []));
  return texts.at(-1) ?? null;
}
