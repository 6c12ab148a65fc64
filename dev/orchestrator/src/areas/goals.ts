/*
 * Keeps the goals and shows each with its progress. A goal doesn't hold its work: tasks, series,
 * deliverables and routines point to it by goalId, so the detail route gathers them by that field
 * and a deletion has to clear it. Writes announce goal.changed.
 */
import { type Goal, NO_USAGE } from '@tovrane/shared/work';
import { serve } from '../http/endpoint';
import { newId } from '../state/newId';
import { deliverableView, goalWithProgress, newestFirst, taskCards } from '../work/views';
import type { Area, Services } from './area';

export function goals({ state, announce }: Services): Area {
  const endpoints = [
    serve('GET /goals', ({ query }) =>
      state.goals.all
        .filter(
          ({ status, projectId }) =>
            (!query.status || status === query.status) &&
            (!query.projectId || projectId === query.projectId),
        )
        .map((goal) => goalWithProgress(state, goal)),
    ),
    serve('POST /goals', ({ body }) => {
      // One reading of the clock, so a new goal's createdAt and updatedAt are equal.
      const now = new Date();
      const goal: Goal = {
        id: newId('goal'),
        userId: state.person.id,
        projectId: body.projectId ?? null,
        title: body.title,
        outcome: body.outcome ?? null,
        targetOn: body.targetOn ?? null,
        status: 'ACTIVE',
        closedAt: null,
        createdAt: now,
        updatedAt: now,
      };
      state.goals.add(goal);
      announce('goal.changed', { goalId: goal.id });
      return goalWithProgress(state, goal);
    }),
    serve('GET /goals/:id', ({ parameters: { id } }) => {
      // Asks only for a goalId, so the same test serves tasks, routines and deliverables below. Of
      // the deliverables, only the newest 50 are returned.
      const belongs = ({ goalId }: { goalId: string | null }) => goalId === id;
      return {
        ...goalWithProgress(state, state.goals.get(id)),
        tasks: taskCards(state, state.tasks.all.filter(belongs)),
        routines: state.routines.all.filter(belongs),
        deliverables: newestFirst(state.deliverables.all.filter(belongs))
          .slice(0, 50)
          .map((entry) => deliverableView(state, entry)),
        usage: NO_USAGE,
      };
    }),
    serve('PATCH /goals/:id', ({ parameters: { id }, body }) => {
      // closedAt follows the status: ACTIVE clears it, any other status sets it to now. A change
      // without a status, such as a new title, leaves it alone.
      const goal = state.goals.change(id, {
        ...body,
        ...(body.status && { closedAt: body.status === 'ACTIVE' ? null : new Date() }),
      });
      announce('goal.changed', { goalId: id });
      return goalWithProgress(state, goal);
    }),
    serve('DELETE /goals/:id', ({ parameters: { id } }) => {
      state.goals.remove(id);
      // The work outlives its goal. Without this step these entries would go on pointing to a goal
      // that no longer exists.
      for (const table of [state.tasks, state.series, state.deliverables, state.routines]) {
        for (const entry of table.all)
          if (entry.goalId === id) table.change(entry.id, { goalId: null });
      }
      announce('goal.changed', { goalId: id, deleted: true });
    }),
  ];
  return { endpoints };
}
