import { isTaskAskedFor, type ListTasksQuery, type TaskCard } from '@tovrane/shared/work';
import { tasksChangedSince } from './crewChanges';
import type { CrewState } from './crewState';

interface TaskCalls {
  list(query: ListTasksQuery): Promise<readonly TaskCard[]>;
  /** Null when it is gone. */
  find(id: string): Promise<TaskCard | null>;
}

const NOT_KNOWN: Partial<TaskCard> = {};

/**
 * Reads a list of top-level tasks: all of it at first, and after that only what has been named as
 * changed. Asked again without any news, it reads all of it once more.
 */
export function createTaskReader(
  { list, find }: TaskCalls,
  ask: () => ListTasksQuery,
  crewNow: () => Pick<CrewState, 'work' | 'taskNews'>,
): () => Promise<readonly TaskCard[]> {
  let known: { cards: readonly TaskCard[]; revision: number } | undefined;

  /** Null when only the whole list can tell. */
  async function withChanges(
    cards: readonly TaskCard[],
    ids: readonly string[],
    query: ListTasksQuery,
  ): Promise<readonly TaskCard[] | null> {
    const changed = new Map<string, TaskCard | null>();
    const tasks = await Promise.all(ids.map(find));
    for (const [position, id] of ids.entries()) {
      const task = tasks[position] ?? null;
      const { parentId, seriesId } = task ?? cards.find((card) => card.id === id) ?? NOT_KNOWN;
      // It may have been a subtask, and nobody knows any more of which task.
      if (parentId === undefined) return null;
      if (parentId) {
        changed.set(parentId, await find(parentId));
      } else if (seriesId) {
        // Each occurrence tells how the others stand, also when one of them is gone.
        for (const card of cards) if (card.seriesId === seriesId) changed.set(card.id, null);
        for (const card of await list({ ...query, seriesId })) changed.set(card.id, card);
      } else {
        changed.set(id, task);
      }
    }
    const next: TaskCard[] = [];
    const add = (card: TaskCard | null | undefined) => {
      if (card && isTaskAskedFor(card, query)) next.push(card);
    };
    for (const card of cards) {
      if (!changed.has(card.id)) next.push(card);
      else {
        add(changed.get(card.id));
        changed.delete(card.id);
      }
    }
    changed.forEach(add);
    return next;
  }

  return async () => {
    const now = crewNow();
    const query = ask();
    const changed = known && tasksChangedSince(now, known.revision);
    const cards =
      (known && changed?.length && (await withChanges(known.cards, changed, query))) ||
      (await list(query));
    known = { cards, revision: now.work.tasks };
    return cards;
  };
}
