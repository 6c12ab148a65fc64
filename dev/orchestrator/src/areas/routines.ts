/*
 * Keeps routines and imitates running them. A run is no more than a start time and the status
 * RUNNING on the routine; settled turns that into SUCCEEDED at reading once RUN_MS has passed, so
 * no timer is needed. The list and the answer to a patch go through settled.
 */
import type { Routine } from '@tovrane/shared/models';
import { invalid } from '../http/refusal';
import { serve } from '../http/endpoint';
import { newId } from '../state/newId';
import type { Area, Services } from './area';

/** How long a run takes that someone asked for. */
const RUN_MS = 4000;

export function routines({ state }: Services): Area {
  const endpoints = [
    serve('GET /routines', () => state.routines.all.map(settled)),
    serve('POST /routines', ({ body }) => {
      state.bots.get(body.botId);
      // An empty prompt is stored as null, hence || there and ?? elsewhere, which lets enabled:
      // false stand. The timezone falls back from the request to the settings, then to UTC.
      const routine: Routine = {
        id: newId('routine'),
        botId: body.botId,
        name: body.name,
        cron: body.cron,
        timezone: body.timezone ?? state.settings.timezone ?? 'UTC',
        endsOn: body.endsOn ?? null,
        prompt: body.prompt || null,
        skillId: body.skillId ?? null,
        skillParams: body.skillParams ?? null,
        enabled: body.enabled ?? true,
        lastRunAt: null,
        lastStatus: null,
        origin: 'OPERATOR',
        goalId: body.goalId ?? null,
      };
      state.routines.add(routine);
      return routine;
    }),
    serve('PATCH /routines/:id', ({ parameters: { id }, body }) => {
      // The rule is checked on the stored routine with the patch laid over it, before anything is
      // written. Switching from a prompt to a skill therefore takes both fields in one patch: a
      // skillId alone leaves two set and is refused.
      const { prompt, skillId } = { ...state.routines.get(id), ...body };
      if (Boolean(prompt) === Boolean(skillId)) {
        throw invalid('exactly one of prompt or skillId must be set');
      }
      return settled(state.routines.change(id, body));
    }),
    serve('DELETE /routines/:id', ({ parameters }) => {
      state.routines.remove(parameters.id);
    }),
    serve('POST /routines/:id/run-now', ({ parameters }) =>
      state.routines.change(parameters.id, { lastRunAt: new Date(), lastStatus: 'RUNNING' }),
    ),
  ];
  return { endpoints };
}

/** Nothing tells pages that a run has ended: they ask until it has. */
function settled(routine: Routine): Routine {
  // A lastRunAt of null counts as 0 and so as long over, which does no harm because the status
  // must also be RUNNING. A run begun 4000 ms ago still runs; at 4001 ms it reads as succeeded.
  // Only the returned copy says so, the stored routine keeps RUNNING.
  const over = Date.now() - Number(routine.lastRunAt) > RUN_MS;
  return routine.lastStatus === 'RUNNING' && over
    ? { ...routine, lastStatus: 'SUCCEEDED' }
    : routine;
}
