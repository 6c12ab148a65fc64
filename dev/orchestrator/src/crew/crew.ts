// What bots do, whether a call sets it off, a test, or someone at the prompt.
import type { BotStatus } from '@tovrane/shared/enums';
import type { Bot, MessageWithAttachments } from '@tovrane/shared/models';
import type { Announce } from '../socket/appSocket';
import { newId } from '../state/newId';
import type { State, Thread } from '../state/state';
import { type MessageDraft, newMessage } from './newMessage';

export interface Crew {
  setStatus(botId: string, status: BotStatus): void;
  /**
   * Adds a message to a bot's conversation. It is the bot's own, unless the draft names
   * another author, or in `fromBotId` the teammate that sent it.
   */
  post(botId: string, draft: MessageDraft): MessageWithAttachments;
  /** Takes a bot in, with an empty conversation. */
  welcome(bot: Bot): Bot;
  threadOf(botId: string): Thread;
}

export function createCrew(state: State, announce: Announce): Crew {
  const crew: Crew = {
    setStatus(botId, status) {
      state.bots.change(botId, { status });
      announce('bot.status', { botId, status });
    },
    post(botId, draft) {
      const thread = crew.threadOf(botId);
      const message = newMessage(thread, draft);
      thread.messages.push(message);
      if (message.author === 'BOT') thread.unreadCount += 1;
      announce('message.created', message, botId);
      // Pages take a bot's own message for work under way until a status follows.
      if (message.fromBotId === botId) {
        announce('bot.status', { botId, status: state.bots.get(botId).status });
      }
      return message;
    },
    welcome(bot) {
      state.bots.add(bot);
      state.threads.set(bot.id, {
        id: newId('thread'),
        botId: bot.id,
        messages: [],
        unreadCount: 0,
      });
      announce('bots.changed', { botId: bot.id, change: 'created' });
      return bot;
    },
    threadOf(botId) {
      state.bots.get(botId);
      const thread = state.threads.get(botId);
      if (!thread) throw new Error(`${botId} has lost its conversation.`);
      return thread;
    },
  };
  return crew;
}
