import type { Message } from '@ag-ui/core';
import type { Attachment } from '@tovrane/shared/models';
import { messageMetadata } from './messageMetadata';
import type { RowAttachment } from './transcriptRow';

/** What a conversation keeps of an attachment. */
export const rowAttachment = ({
  id,
  filename,
  mimeType,
  sizeBytes,
  kind,
  durationMs,
}: RowAttachment): RowAttachment => ({ id, filename, mimeType, sizeBytes, kind, durationMs });

/** Adds files that reached a message later; null when there is nothing to add. */
export function mergeAttachments(
  messages: readonly Message[],
  { messageId, attachments }: { messageId: string; attachments: readonly Attachment[] },
): Message[] | null {
  const message = messages.find(({ id }) => id === messageId);
  if (!message) return null;
  const metadata = messageMetadata(message);
  const known = new Set(metadata.attachments.map(({ id }) => id));
  const added = attachments.filter(({ id }) => !known.has(id)).map(rowAttachment);
  if (added.length === 0) return null;
  const changed = {
    ...message,
    metadata: {
      ...message.metadata,
      tovrane: { ...metadata, attachments: [...metadata.attachments, ...added] },
    },
  };
  return messages.map((other) => (other === message ? changed : other));
}
