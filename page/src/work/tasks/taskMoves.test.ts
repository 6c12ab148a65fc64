import type { TaskCard } from '@tovrane/shared/work';
import { expect, test } from 'vitest';
import { createTaskMoves, withMoves, type Place } from './taskMoves';

const begun: Place = { status: 'IN_PROGRESS', rank: 'b' };
const done: Place = { status: 'DONE', rank: 'd' };

function board() {
  let changes = 0;
  const cardAt = (place: Partial<Place>) =>
    ({ id: 'map', status: 'TODO', rank: 'i', ...place, updatedAt: new Date(changes) }) as TaskCard;
  const sent: { place: Partial<Place>; accept(): void; refuse(): void }[] = [];
  const { moves, move } = createTaskMoves(
    (_id, place) =>
      new Promise((resolve, reject) =>
        sent.push({
          place,
          accept() {
            changes += 1;
            resolve(cardAt(place));
          },
          refuse: () => reject(new Error('No.')),
        }),
      ),
  );
  let list = [cardAt({})];
  return {
    sent,
    move: (place: Place) => move('map', place).catch((refusal: Error) => refusal.message),
    /** Somebody else moves it. */
    change(place: Place) {
      changes += 1;
      list = [cardAt(place)];
    },
    /** Asks for the list now; the returned function lets the answer arrive. */
    load() {
      const next = [cardAt({})];
      return () => (list = next);
    },
    status: () => withMoves(list, moves.get())[0]?.status,
  };
}

test('a moved card stays in its place when a list from before the move arrives', async () => {
  const { sent, move, load, change, status } = board();
  const arriveOld = load();
  const moving = move(begun);
  expect(status()).toBe('IN_PROGRESS');
  arriveOld();
  expect(status()).toBe('IN_PROGRESS');
  sent[0]!.accept();
  await moving;
  expect(status()).toBe('IN_PROGRESS');
  // Somebody else finished the task since.
  change(done);
  expect(status()).toBe('DONE');
});

test('a refused card goes back, and says so', async () => {
  const { sent, move, status } = board();
  const moving = move(begun);
  sent[0]!.refuse();
  expect(await moving).toBe('No.');
  expect(status()).toBe('TODO');
});

test('the second of two quick moves waits for the first, and a refusal undoes only itself', async () => {
  const { sent, move, status } = board();
  const moving = [move(begun), move(done)];
  expect(sent.map(({ place }) => place)).toEqual([begun]);
  expect(status()).toBe('DONE');
  sent[0]!.accept();
  await moving[0];
  expect(status()).toBe('DONE');
  expect(sent.map(({ place }) => place)).toEqual([begun, done]);
  sent[1]!.refuse();
  await moving[1];
  expect(status()).toBe('IN_PROGRESS');
});
