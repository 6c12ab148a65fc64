/*
 * Checks how the board sorts, groups and moves its cards. The tests of drops don't compare rank
 * strings: they put the new ranks on the cards, sort them with columnCards and look at the order,
 * so ranksForDrop and columnCards are proved together.
 */
import { RankSchema, type TaskCard } from '@tovrane/shared/work';
import { describe, expect, test } from 'vitest';
import { translate } from '../../text/translation';
import { boardGroups, columnCards, columnStep, newestOccurrences, ranksForDrop } from './board';

/**
 * The id doubles as the rank unless one is given, so card b sorts as b. The cast hides absent
 * fields: a test must set whatever its function reads.
 */
const card = (id: string, fields: Partial<TaskCard> = {}) =>
  ({ id, status: 'TODO', rank: id, createdAt: new Date(0), ...fields }) as TaskCard;

describe('a card dropped in a column of b, d, f, h', () => {
  const column = ['b', 'd', 'f', 'h'].map((id) => card(id));

  // The place is counted without the moved card and kept within the column. With d taken out, b, f
  // and h remain, so 3 is already the end and 4 gives the same; x is new, so its end is 4 and 9
  // falls back to that.
  test.each([
    ['d', 3, 'bfhd'],
    ['h', 1, 'bhdf'],
    ['d', 4, 'bfhd'],
    ['d', 1, 'bdfh'],
    ['x', 1, 'bxdfh'],
    ['x', 0, 'xbdfh'],
    ['x', 4, 'bdfhx'],
    ['x', 9, 'bdfhx'],
  ])('%s at %i gives %s', (id, index, order) => {
    const rank = ranksForDrop(column, id, index).get(id);
    // Only the moved card gets its new rank, which is enough where all ranks differ.
    const moved = [...column.filter((other) => other.id !== id), card(id, { rank })];
    expect(
      columnCards(moved, 'TODO')
        .map((shown) => shown.id)
        .join(''),
    ).toBe(order);
  });
});

test.each([1, 2, 3, 4])(
  'a card dropped at %i among equal ranks lands there, and those before it stay',
  (index) => {
    // Here a, b and c share rank i and stand by creation alone. With x dropped at 1, x, b and c
    // get ranks between i and j, while a and d keep theirs.
    const column = ['a', 'b', 'c', 'd'].map((id, place) =>
      card(id, { rank: id === 'd' ? 'j' : 'i', createdAt: new Date(place) }),
    );
    const ranks = ranksForDrop(column, 'x', index);
    const ids = column.map(({ id }) => id);
    expect(ids.slice(0, index).filter((id) => ranks.has(id))).toEqual([]);
    const moved = [...column, card('x')].map((one) =>
      card(one.id, { ...one, rank: ranks.get(one.id) ?? one.rank }),
    );
    expect(columnCards(moved, 'TODO').map(({ id }) => id)).toEqual(ids.toSpliced(index, 0, 'x'));
  },
);

test('a series stands on the board by its newest copy, else by the latest that is there', () => {
  const copy = (id: string, seriesId: string, day: number, newest = false) =>
    card(id, { seriesId, occursAt: new Date(day), series: { newest } as TaskCard['series'] });
  // Neither march nor may is marked newest, so the later day wins. The mark on monday beats moved,
  // although 9 is later than 1.
  const cards = [
    card('alone'),
    copy('march', 'books', 3),
    copy('may', 'books', 5),
    copy('monday', 'ferns', 1, true),
    copy('moved', 'ferns', 9),
  ];
  expect(newestOccurrences(cards).map(({ id }) => id)).toEqual(['alone', 'may', 'monday']);
});

test.each([
  ['end', 3],
  ['top', 0],
  ['middle', 1],
])('a column takes cards at its %s for ever', (_place, index) => {
  let column = ['b', 'd', 'f'].map((id) => card(id));
  for (let drop = 0; drop < 2000; drop++) {
    // For the top the last card moves, otherwise the first, so every drop changes the order.
    const moved = column.at(index === 0 ? -1 : 0)!.id;
    const ranks = ranksForDrop(column, moved, index);
    const ids = column.map(({ id }) => id).filter((id) => id !== moved);
    column = columnCards(
      column.map(({ id, rank }) => card(id, { rank: ranks.get(id) ?? rank })),
      'TODO',
    );
    // Two cards remain in ids, so the end, given as 3, is place 2 there.
    expect(column.map(({ id }) => id)).toEqual(ids.toSpliced(Math.min(index, 2), 0, moved));
    // Order alone wouldn't reveal a rank that the schema refuses; parse throws on it.
    for (const { rank } of column) RankSchema.parse(rank);
  }
});

test('cards of one rank stand as they were made', () => {
  // The later card is handed in first, so only the creation time can put early before it.
  const late = card('late', { rank: 'i', createdAt: new Date(2) });
  const early = card('early', { rank: 'i', createdAt: new Date(1) });
  expect(columnCards([late, early], 'TODO').map(({ id }) => id)).toEqual(['early', 'late']);
});

test('grouped by bot, the unknown stand among the names and the unassigned come last', () => {
  const names = new Map([
    ['1', 'Zed'],
    ['2', 'Ada'],
  ]);
  // The bot called gone has no name and sorts as Unknown, between Ada and Zed. The card without a
  // bot comes first here, yet its group ends up last.
  const cards = [null, '1', 'gone', '2'].map((assigneeBotId, place) =>
    card(String(place), { assigneeBotId }),
  );
  const groups = boardGroups(cards, 'bot', (id) => names.get(id), translate);
  expect(groups.map(({ label }) => label)).toEqual(['Ada', 'Unknown', 'Zed', 'Unassigned']);
});

// Steps follow the reading direction: right to left, the right arrow leads back a column. Another
// modifier or arrow gives 0.
test.each([
  ['Alt+ArrowRight', false, 1],
  ['Alt+ArrowLeft', false, -1],
  ['Alt+ArrowRight', true, -1],
  ['Alt+Shift+ArrowRight', false, 0],
  ['ArrowRight', false, 0],
  ['Alt+ArrowUp', false, 0],
])('%s moves a card, right to left %s, by %i', (press, isRightToLeft, step) => {
  const keys = press.split('+');
  const held = (key: string) => keys.includes(key);
  const event = { altKey: held('Alt'), shiftKey: held('Shift'), ctrlKey: false, metaKey: false };
  expect(columnStep({ ...event, key: keys.at(-1)! }, isRightToLeft)).toBe(step);
});
