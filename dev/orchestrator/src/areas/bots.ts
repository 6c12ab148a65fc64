/*
 * Lists, creates, changes, copies and deletes bots, and keeps their unread counts. New bots and
 * copies both go through crew.welcome, while changes and deletions are announced here. The list
 * joins each bot with its computer and its thread through rowOf, which only reads the state.
 */
import type { Bot } from '@tovrane/shared/models';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { copyOfBot, newBot } from '../crew/newBot';
import { serve } from '../http/endpoint';
import { conflict } from '../http/refusal';
import type { State } from '../state/state';
import { releaseTasks } from '../work/releaseTasks';
import type { Area, Services } from './area';

export function bots({ state, crew, chat, announce }: Services): Area {
  const endpoints = [
    serve('GET /bots', () =>
      state.bots.all.toSorted((a, b) => a.sortOrder - b.sortOrder).map((bot) => rowOf(state, bot)),
    ),
    serve('POST /bots', ({ body }) => crew.welcome(newBot(state, body))),
    serve('PATCH /bots/:id', ({ parameters, body }) => {
      // Looked up before the change: if the lookup throws for an unknown group, the bot is left as
      // it was.
      if (body.groupId) state.groups.get(body.groupId);
      const bot = state.bots.change(parameters.id, body);
      announce('bots.changed', { botId: bot.id, change: 'updated' });
      return bot;
    }),
    serve('POST /bots/:id/duplicate', ({ parameters }) =>
      crew.welcome(copyOfBot(state, state.bots.get(parameters.id))),
    ),
    serve('DELETE /bots/:id', ({ parameters: { id } }) => {
      const bot = state.bots.get(id);
      if (bot.kind === 'MAIN') throw conflict('The main bot stays.');
      // What refers to the bot goes first: its tasks are released and its chat is stopped while
      // the bot and its thread still exist.
      for (const task of releaseTasks(state, bot)) announce('task.changed', { taskId: task.id });
      chat.stop(id);
      state.bots.remove(id);
      state.threads.delete(id);
      announce('bots.changed', { botId: id, change: 'deleted' });
    }),
    serve('POST /bots/:id/read', ({ parameters, body }) => {
      const thread = crew.threadOf(parameters.id);
      // Marking as unread shows at least 1 but keeps a higher count: 0 becomes 1, and 4 stays 4.
      // Marking as read gives 0.
      thread.unreadCount = body.unread ? Math.max(1, thread.unreadCount) : 0;
      return { unreadCount: thread.unreadCount };
    }),
  ];
  return {
    endpoints,
    frames: {
      'bot.cancel': ({ botId }) => crew.setStatus(botId, 'IDLE'),
    },
  };
}

function rowOf(state: State, bot: Bot): BotWithSandbox {
  const thread = state.threads.get(bot.id);
  // Empty messages, such as the one that starts a topic, are passed over, so the preview shows the
  // last one with text.
  const newest = thread?.messages.findLast(({ content }) => content !== '');
  return {
    ...bot,
    sandbox: state.computers.find(bot.sandboxId) ?? null,
    thread: thread
      ? {
          id: thread.id,
          preview: newest ? { text: newest.content, createdAt: newest.createdAt } : null,
        }
      : null,
    unreadCount: thread?.unreadCount ?? 0,
  };
}
