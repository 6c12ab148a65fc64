/*
 * Reads, changes and deletes repeating task series, together with the tasks that came from them.
 * Pages learn of a change through task.changed for one occurrence.
 */
import { serve } from '../http/endpoint';
import { occurrencesOf, taskCard } from '../work/views';
import type { Area, Services } from './area';

export function taskSeries({ state, announce }: Services): Area {
  /** A series has no frame of its own: pages read its occurrences again. */
  function announceOccurrence(seriesId: string) {
    // A series without occurrences yet has no task to name, so nothing is announced.
    const [newest] = occurrencesOf(state, seriesId);
    if (newest) announce('task.changed', { taskId: newest.id });
  }

  const endpoints = [
    serve('GET /task-series/:id', ({ parameters: { id } }) => ({
      ...state.series.get(id),
      occurrences: occurrencesOf(state, id).map((task) => taskCard(state, task)),
    })),
    serve('PATCH /task-series/:id', ({ parameters: { id }, body }) => {
      const series = state.series.change(id, body);
      announceOccurrence(id);
      return series;
    }),
    serve('DELETE /task-series/:id', ({ parameters: { id } }) => {
      state.series.remove(id);
      // The announcement comes before the loop, because it finds a task by the series id that the
      // loop clears. The tasks themselves stay, as ordinary ones.
      announceOccurrence(id);
      for (const task of occurrencesOf(state, id)) state.tasks.change(task.id, { seriesId: null });
    }),
  ];
  return { endpoints };
}
