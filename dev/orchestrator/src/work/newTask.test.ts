/*
 * Adds a thousand tasks to a single state and expects the last one added to sort first, so title
 * 999 leads and 0 ends the list.
 */
import { RankSchema } from '@tovrane/shared/work';
import { expect, test } from 'vitest';
import { createState } from '../state/state';
import { newTask } from './newTask';

test('a task goes on top, however many went there before', () => {
  const state = createState();
  for (let place = 0; place < 1000; place++) {
    state.tasks.add(newTask(state, { title: String(place) }));
  }
  const byRank = state.tasks.all.toSorted((a, b) => (a.rank < b.rank ? -1 : 1));
  expect(byRank.map(({ title }) => Number(title))).toEqual(
    Array.from({ length: 1000 }, (_, place) => 999 - place),
  );
  // `parse` throws on a rank that breaks the schema, which fails the test.
  for (const { rank } of byRank) RankSchema.parse(rank);
});
