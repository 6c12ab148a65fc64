import type { Message } from '@ag-ui/core';
import type { MessageWithAttachments } from '@tovrane/shared/models';
import type { TovraneMessageMetadata } from '@tovrane/shared/rest';
import { rowAttachment } from '../../messages/mergeAttachments';

/** A message as the orchestrator stores it, in the form in which a thread's history has it. */
export function storedMessage(stored: MessageWithAttachments): Message {
  const { id, author, content, createdAt, attachments } = stored;
  const tovrane: TovraneMessageMetadata = {
    author,
    fromBotId: stored.fromBotId,
    runId: null,
    sequence: 0,
    stopReason: stored.stopReason,
    taskId: stored.taskId,
    routineId: stored.routineId,
    chainId: stored.chainId,
    hopCount: stored.hopCount,
    startsTopic: stored.startsTopic,
    attachments: attachments.map(rowAttachment),
  };
  return {
    id,
    role: author === 'USER' ? 'user' : 'assistant',
    content,
    metadata: { tanstack: { createdAt: createdAt.getTime() }, tovrane },
  };
}
