import type { Message } from '@ag-ui/core';
import type { Attachment } from '@tovrane/shared/models';
import { groupMessages, growingGroup, type MessageGroup } from '../../messages/groupMessages';
import { mergeAttachments } from '../../messages/mergeAttachments';
import { isOfRun } from '../../messages/messageMetadata';

/**
 * What has happened to a thread's messages since its session got them. Changed in the session itself,
 * they would come back as they were with the next word of an answer.
 */
export function createMessageChanges() {
  const deletedIds = new Set<string>();
  const isDeleted = ({ message }: MessageGroup) => deletedIds.has(message.id);
  const attachments = new Map<string, Attachment[]>();
  return {
    apply(messages: readonly Message[]): readonly Message[] {
      let changed = messages;
      if (deletedIds.size > 0) {
        const gone = new Set(groupMessages(messages).filter(isDeleted).flatMap(membersOf));
        changed = changed.filter((message) => !gone.has(message));
      }
      for (const [messageId, added] of attachments) {
        changed = mergeAttachments(changed, { messageId, attachments: added }) ?? changed;
      }
      return changed;
    },
    delete(messageIds: readonly string[]): void {
      for (const id of messageIds) deletedIds.add(id);
    },
    /** All but what the bot is writing: it was not there yet to be deleted. */
    clear(messages: readonly Message[], activeRunId: string | null): void {
      const groups = groupMessages(messages);
      const growing = growingGroup(groups, activeRunId);
      for (const [index, { message }] of groups.entries()) {
        const isWritten = index === growing && isOfRun(message, activeRunId!);
        if (!isWritten) deletedIds.add(message.id);
      }
    },
    attach(messageId: string, added: readonly Attachment[]): void {
      attachments.set(messageId, [...(attachments.get(messageId) ?? []), ...added]);
    },
  };
}

/** What a bot thought and did on the way to its words goes with them. */
const membersOf = ({ message, reasoning, results }: MessageGroup): Message[] => [
  message,
  ...reasoning,
  ...results,
];
