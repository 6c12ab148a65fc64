import { compareRanks, RANK_MAX, rankBetween, ranksBetween, type Task } from '@tovrane/shared/work';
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
  const column = tasks.all
    .filter(({ status }) => status === 'TODO')
    .toSorted((a, b) => compareRanks(a.rank, b.rank));
  const rank = rankBetween(null, column[0]?.rank ?? null);
  if (rank.length <= RANK_MAX) return rank;
  // Each rank above all others is longer than the last one: now and then, all begin anew.
  const [top, ...others] = ranksBetween(null, null, column.length + 1);
  for (const [place, { id }] of column.entries()) tasks.change(id, { rank: others[place]! });
  return top!;
}
