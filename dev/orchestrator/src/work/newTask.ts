import { rankBetween, type Task } from '@tovrane/shared/work';
import { newId } from '../state/newId';
import type { State } from '../state/state';

/** A task at the top of "To do". */
export function newTask(state: State, fields: Partial<Task> & Pick<Task, 'title'>): Task {
  const now = new Date();
  return {
    id: newId('task'),
    userId: state.person.id,
    projectId: null,
    goalId: null,
    parentId: null,
    brief: null,
    status: 'TODO',
    blockedReason: null,
    assigneeBotId: null,
    origin: 'OPERATOR',
    seriesId: null,
    occursAt: null,
    occursOn: null,
    createdByBotId: null,
    dueOn: null,
    rank: fields.rank ?? topRank(state),
    startedAt: null,
    completedAt: null,
    createdAt: now,
    updatedAt: now,
    ...fields,
  };
}

function topRank({ tasks }: State) {
  const ranks = tasks.all.filter(({ status }) => status === 'TODO').map(({ rank }) => rank);
  return rankBetween(null, ranks.toSorted()[0] ?? null);
}
