/*
 * Ties the chat routes and two socket frames to the service that holds the runs. A GET either
 * joins a run's log or loads a page of history, and a POST hands over new input and answers with
 * the log that comes of it.
 */
import { RunAgentInputSchema } from '@ag-ui/core/schemas';
import { ChatHydrationSchema, ChatQuerySchema } from '@tovrane/shared/rest';
import { SCENES } from '../chat/scenes';
import { historyPage } from '../chat/threadHistory';
import { type Endpoint, jsonOf, read } from '../http/endpoint';
import { notFound } from '../http/refusal';
import type { Area, Services } from './area';

export function chat({ state, crew, chat: runs }: Services): Area {
  // Scenes begin as soon as the area is built, and those whose bot isn't in the state are skipped.
  for (const [botId, scene] of Object.entries(SCENES)) {
    if (state.bots.find(botId)) runs.switches.begin(botId, scene);
  }

  const hydrateOrJoin: Endpoint = {
    route: 'GET /bots/:id/chat',
    async answer({ url, parameters: { id = '' } }) {
      const thread = crew.threadOf(id);
      const query = read(ChatQuerySchema, Object.fromEntries(url.searchParams));
      // With a runId the log is read from the offset: a missing one counts as 0, and a negative
      // one is raised to 0.
      if ('runId' in query)
        return runs.log(query.runId).read(Math.max(0, Number(query.offset ?? 0)));
      if (query.threadId !== thread.id) throw notFound('conversation');
      return {
        schema: ChatHydrationSchema,
        record: { ...historyPage(thread, query.limit, query.before), ...runs.state(id) },
      };
    },
  };
  const post: Endpoint = {
    route: 'POST /bots/:id/chat',
    async answer({ request, parameters: { id = '' } }) {
      const log = await runs.post(id, read(RunAgentInputSchema, await jsonOf(request)));
      // Without a log there is nothing to stream, so the answer is an empty 202.
      return log ? log.read(0) : new Response(null, { status: 202 });
    },
  };

  return {
    endpoints: [hydrateOrJoin, post],
    frames: {
      'bot.cancel': ({ botId }) => runs.stop(botId),
      'approval.respond': ({ toolCallId, ...answer }) => runs.answer(toolCallId, answer),
    },
  };
}
