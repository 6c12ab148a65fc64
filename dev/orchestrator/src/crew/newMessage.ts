import type { MessageWithAttachments } from '@tovrane/shared/models';
import { newId } from '../state/newId';
import type { Thread } from '../state/state';

export interface MessageDraft extends Partial<Omit<MessageWithAttachments, 'conversationId'>> {
  content: string;
}

export function newMessage(thread: Thread, draft: MessageDraft): MessageWithAttachments {
  const author = draft.author ?? 'BOT';
  return {
    id: newId('message'),
    conversationId: thread.id,
    author,
    fromBotId: author === 'BOT' ? thread.botId : null,
    parts: null,
    stopReason: author === 'BOT' ? 'stop' : null,
    chainId: null,
    hopCount: 0,
    taskId: null,
    routineId: null,
    startsTopic: false,
    attachments: [],
    createdAt: new Date(),
    ...draft,
  };
}
