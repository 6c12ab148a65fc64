// What happens to a conversation besides talking.
import type { MessageWithAttachments } from '@tovrane/shared/models';
import { serve } from '../http/endpoint';
import { notFound } from '../http/refusal';
import type { Area, Services } from './area';

export function conversations({ state, crew, announce }: Services): Area {
  // Both deletions end here. The messages in gone must be the thread's own objects, since they are
  // matched by identity and not by id.
  function remove(botId: string, gone: MessageWithAttachments[], forget: boolean) {
    const thread = crew.threadOf(botId);
    // filter builds a new array. Clearing a conversation passes thread.messages itself as gone,
    // whose ids are still needed below.
    thread.messages = thread.messages.filter((message) => !gone.includes(message));
    // No more can be unread than the bot messages that remain: 3 unread with 2 left become 2, and
    // an empty thread gives 0.
    thread.unreadCount = Math.min(
      thread.unreadCount,
      thread.messages.filter(({ author }) => author === 'BOT').length,
    );
    const messageIds = gone.map(({ id }) => id);
    // Without forget nothing matches, so the memories stay and forgottenCount is 0. A memory that
    // came from no message is kept in either case.
    const learned = state.memories.all.filter(
      ({ messageId }) => forget && messageId !== null && messageIds.includes(messageId),
    );
    for (const memory of learned) state.memories.remove(memory.id);
    announce('message.deleted', {
      botId,
      messageIds,
      ...(thread.messages.length === 0 && { cleared: true as const }),
    });
    return { deletedCount: gone.length, forgottenCount: learned.length };
  }

  const endpoints = [
    serve('DELETE /bots/:id/messages', ({ parameters: { id }, query }) =>
      remove(id, crew.threadOf(id).messages, query.forget),
    ),
    serve('DELETE /bots/:id/messages/:messageId', ({ parameters: { id, messageId }, query }) => {
      // Searched in this bot's thread only, so the id of another bot's message is not found.
      const message = crew.threadOf(id).messages.find((candidate) => candidate.id === messageId);
      if (!message) throw notFound('message');
      return remove(id, [message], query.forget);
    }),
    serve('POST /bots/:id/topics', ({ parameters }) =>
      crew.post(parameters.id, { author: 'SYSTEM', content: '', startsTopic: true }),
    ),
    serve('GET /bots/:id/approvals', ({ parameters: { id } }) => {
      state.bots.get(id);
      return state.approvals.filter(({ botId }) => botId === id);
    }),
    serve('GET /bots/:id/workflows', ({ parameters }) => {
      state.bots.get(parameters.id);
      return { chains: [] };
    }),
  ];
  return { endpoints };
}
