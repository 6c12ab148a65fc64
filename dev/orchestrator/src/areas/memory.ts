/*
 * Lists, edits and forgets memories. Forgetting only changes the status, so the row stays and
 * still appears with includeInactive.
 */
import { serve } from '../http/endpoint';
import type { Area, Services } from './area';

export function memory({ state }: Services): Area {
  // Memories with a null botId are listed whichever bot is asked for.
  const endpoints = [
    serve('GET /memory', ({ query }) => ({
      rows: state.memories.all.filter(
        ({ botId, status }) =>
          (!query.botId || botId === null || botId === query.botId) &&
          (query.includeInactive || status === 'ACTIVE' || status === 'CANDIDATE'),
      ),
    })),
    serve('PATCH /memory/:id', ({ parameters, body }) => {
      state.memories.change(parameters.id, { ...body, updatedAt: now() });
    }),
    serve('DELETE /memory/:id', ({ parameters }) => {
      state.memories.change(parameters.id, { status: 'FORGOTTEN', updatedAt: now() });
    }),
  ];
  return { endpoints };
}

const now = () => new Date().toISOString();
