import { RunAgentInputSchema } from '@ag-ui/core/schemas';
import { ChatHydrationSchema, ChatQuerySchema } from '@tovrane/shared/rest';
import { createChat } from '../chat/chat';
import { SCENES } from '../chat/scenes';
import { historyPage } from '../chat/threadHistory';
import { type Endpoint, jsonOf, read } from '../http/endpoint';
import { notFound } from '../http/refusal';
import type { Area, Services } from './area';

export function createChatArea(services: Services) {
  const { state, crew } = services;
  const chat = createChat(services);
  for (const [botId, scene] of Object.entries(SCENES)) {
    if (state.bots.find(botId)) chat.switches.begin(botId, scene);
  }

  const hydrateOrJoin: Endpoint = {
    route: 'GET /bots/:id/chat',
    async answer({ url, parameters: { id = '' } }) {
      const thread = crew.threadOf(id);
      const query = read(ChatQuerySchema, Object.fromEntries(url.searchParams));
      if ('runId' in query)
        return chat.log(query.runId).read(Math.max(0, Number(query.offset ?? 0)));
      if (query.threadId !== thread.id) throw notFound('conversation');
      return {
        schema: ChatHydrationSchema,
        record: { ...historyPage(thread, query.limit, query.before), ...chat.state(id) },
      };
    },
  };
  const post: Endpoint = {
    route: 'POST /bots/:id/chat',
    async answer({ request, parameters: { id = '' } }) {
      const log = await chat.post(id, read(RunAgentInputSchema, await jsonOf(request)));
      return log ? log.read(0) : new Response(null, { status: 202 });
    },
  };

  const area: Area = {
    endpoints: [hydrateOrJoin, post],
    frames: {
      'bot.cancel': ({ botId }) => chat.stop(botId),
      'approval.respond': ({ toolCallId, ...answer }) => chat.answer(toolCallId, answer),
    },
  };
  return { area, switches: chat.switches };
}
