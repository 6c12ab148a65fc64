// A thread as the protocol has it. What a bot did on the way to its words is kept in `parts`.
import type { Message } from '@ag-ui/core';
import type { MessageWithAttachments } from '@tovrane/shared/models';
import { TovraneMessageMetadataSchema } from '@tovrane/shared/rest';
import type { Thread } from '../state/state';

/** The run is null for what a person or a teammate wrote. */
export const messageNotes = (stored: MessageWithAttachments, runId: string | null = null) => ({
  tanstack: { createdAt: stored.createdAt.getTime(), ...(runId && { run: { id: runId } }) },
  tovrane: TovraneMessageMetadataSchema.parse({ ...stored, runId, sequence: 0 }),
});

const ROLES = { USER: 'user', SYSTEM: 'system', BOT: 'assistant', TOOL: 'assistant' } as const;

function protocolMessages(stored: MessageWithAttachments): Message[] {
  const { id, author, content } = stored;
  const parts = stored.parts as Message[] | null;
  if (!parts) return [{ id, role: ROLES[author], content, metadata: messageNotes(stored) }];
  // Files may have been added since.
  const { attachments } = messageNotes(stored).tovrane;
  return parts.map((part) =>
    part.id === id
      ? {
          ...part,
          metadata: { ...part.metadata, tovrane: { ...part.metadata?.tovrane, attachments } },
        }
      : part,
  );
}

/** The newest messages, or those before the one with that id. */
export function historyPage({ messages }: Thread, limit = 150, before?: string) {
  const end = before ? messages.findIndex(({ id }) => id === before) : messages.length;
  const start = Math.max(0, end - limit);
  const first = messages[start];
  return {
    messages: messages.slice(start, Math.max(0, end)).flatMap(protocolMessages),
    page:
      start > 0 && first
        ? { truncated: true as const, cursor: first.id }
        : { truncated: false as const },
  };
}
