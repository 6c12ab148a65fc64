import { isTaskAskedFor, type ListTasksQuery, type TaskCard } from '@tovrane/shared/work';
import { expect, test } from 'vitest';
import { createTaskReader } from './createTaskReader';
import { callForReload } from './crewChanges';
import { INITIAL_CREW_STATE } from './crewState';

const task = (id: string, fields: Partial<TaskCard> = {}) =>
  ({ id, status: 'TODO', parentId: null, seriesId: null, projectId: null, ...fields }) as TaskCard;

/** An orchestrator with its tasks, and a list of those that are to be done. */
async function list(...tasks: TaskCard[]) {
  const all = new Map(tasks.map((one) => [one.id, one]));
  const calls: string[] = [];
  let crew = INITIAL_CREW_STATE;
  const read = createTaskReader(
    {
      async list(query: ListTasksQuery) {
        calls.push(query.seriesId ?? 'all');
        return [...all.values()].filter((one) => isTaskAskedFor(one, query));
      },
      async find(id) {
        calls.push(id);
        return all.get(id) ?? null;
      },
    },
    () => ({ status: ['TODO'] }),
    () => crew,
  );
  await read();
  calls.length = 0;
  return {
    calls,
    read: async () => (await read()).map(({ id, title }) => title ?? id).join(' '),
    change(id: string, fields: Partial<TaskCard> | null) {
      if (fields) all.set(id, { ...(all.get(id) ?? task(id)), ...fields });
      else all.delete(id);
      crew = callForReload(crew, ['tasks'], id);
    },
    changeAnything: () => (crew = callForReload(crew, ['tasks'])),
  };
}

test('only what has changed is read again, and leaves the list when it no longer belongs there', async () => {
  const { change, read, calls } = await list(task('a'), task('b'), task('c'));
  change('a', { title: 'A' });
  change('a', { title: 'A!' });
  change('b', { status: 'DONE' });
  change('c', null);
  change('d', {});
  expect(await read()).toBe('A! d');
  expect(calls).toEqual(['a', 'b', 'c', 'd']);
});

test('a subtask brings its task up to date, and an occurrence the others of its series', async () => {
  const weekly = { seriesId: 'weekly' };
  const { change, read, calls } = await list(
    task('a'),
    task('a1', { parentId: 'a' }),
    task('monday', weekly),
    task('other'),
  );
  change('a1', { status: 'DONE' });
  change('tuesday', weekly);
  expect(await read()).toBe('a monday other tuesday');
  expect(calls).toEqual(['a1', 'tuesday', 'a', 'weekly']);

  // The one that is gone may have been the newest: now another says that it is.
  calls.length = 0;
  change('tuesday', null);
  expect(await read()).toBe('a monday other');
  expect(calls).toEqual(['tuesday', 'weekly']);
});

test.each<[string, (tasks: Awaited<ReturnType<typeof list>>) => void]>([
  ['nothing is known to have changed', () => {}],
  ['anything may have changed', ({ changeAnything }) => changeAnything()],
  ['a task is gone that was not in the list', ({ change }) => change('subtask', null)],
  [
    'too much has changed to read it one by one',
    ({ change }) => {
      for (let number = 0; number < 30; number += 1) change(`${number}`, {});
    },
  ],
])('the whole list is read again when %s', async (_when, happen) => {
  const tasks = await list(task('a'));
  happen(tasks);
  await tasks.read();
  expect(tasks.calls.at(-1)).toBe('all');
});
