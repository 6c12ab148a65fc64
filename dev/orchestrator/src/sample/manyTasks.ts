/*
 * Adds numbered tasks to the state in the order of their ranks, dealing out statuses, bots and
 * projects in turn.
 */
import { ranksBetween, type TaskStatus } from '@tovrane/shared/work';
import type { State } from '../state/state';
import { newTask } from '../work/newTask';

const STATUSES: TaskStatus[] = ['TODO', 'IN_PROGRESS', 'BLOCKED', 'IN_REVIEW', 'DONE'];

/** More work than anyone wants to have, to see what it does to the client. */
export function addManyTasks(state: State, count: number) {
  // Bots and projects must be in the state by now. With none, `number % 0` is NaN, the lookup
  // finds nothing, and the task is passed undefined.
  const [bots, projects] = [state.bots.all, state.projects.all];
  for (const [number, rank] of ranksBetween(null, null, count).entries()) {
    const status = STATUSES[number % STATUSES.length]!;
    state.tasks.add(
      newTask(state, {
        title: `Task ${number} with a title of some length`,
        rank,
        status,
        blockedReason: status === 'BLOCKED' ? 'Waits for the bank' : null,
        completedAt: status === 'DONE' ? new Date() : null,
        assigneeBotId: bots[number % bots.length]?.id,
        projectId: projects[number % projects.length]?.id,
      }),
    );
  }
}
