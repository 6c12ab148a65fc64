import type { Message } from '@ag-ui/core';
import type { Attachment } from '@tovrane/shared/models';
import { mergeAttachments } from '../../messages/mergeAttachments';

/**
 * What has happened to a thread's messages since its session got them. Changed in the session itself,
 * they would come back as they were with the next word of an answer.
 */
export function createMessageChanges() {
  const deletedIds = new Set<string>();
  const attachments = new Map<string, Attachment[]>();
  return {
    apply(messages: readonly Message[]): readonly Message[] {
      let changed = messages;
      if (deletedIds.size > 0) changed = changed.filter(({ id }) => !deletedIds.has(id));
      for (const [messageId, added] of attachments) {
        changed = mergeAttachments(changed, { messageId, attachments: added }) ?? changed;
      }
      return changed;
    },
    delete(messageIds: readonly string[]): void {
      for (const id of messageIds) deletedIds.add(id);
    },
    attach(messageId: string, added: readonly Attachment[]): void {
      attachments.set(messageId, [...(attachments.get(messageId) ?? []), ...added]);
    },
  };
}
