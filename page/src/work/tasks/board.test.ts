import type { TaskCard } from '@tovrane/shared/work';
import { describe, expect, test } from 'vitest';
import { translate } from '../../text/translation';
import { boardGroups, columnCards, columnStep, rankForDrop } from './board';

const card = (id: string, fields: Partial<TaskCard> = {}) =>
  ({ id, status: 'TODO', rank: id, createdAt: new Date(0), ...fields }) as TaskCard;

describe('a card dropped in a column of b, d, f, h', () => {
  const column = ['b', 'd', 'f', 'h'].map((id) => card(id));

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
    const rank = rankForDrop(column, id, index);
    const moved = [...column.filter((other) => other.id !== id), card(id, { rank })];
    expect(
      columnCards(moved, 'TODO')
        .map((shown) => shown.id)
        .join(''),
    ).toBe(order);
  });

  test('between two of the same rank it goes behind the first', () => {
    const tied = [card('b'), card('c', { rank: 'b' })];
    expect(rankForDrop(tied, 'x', 1) > 'b').toBe(true);
  });
});

test('cards of one rank stand as they were made', () => {
  const late = card('late', { rank: 'i', createdAt: new Date(2) });
  const early = card('early', { rank: 'i', createdAt: new Date(1) });
  expect(columnCards([late, early], 'TODO').map(({ id }) => id)).toEqual(['early', 'late']);
});

test('grouped by bot, the unknown stand among the names and the unassigned come last', () => {
  const names = new Map([
    ['1', 'Zed'],
    ['2', 'Ada'],
  ]);
  const cards = [null, '1', 'gone', '2'].map((assigneeBotId, place) =>
    card(String(place), { assigneeBotId }),
  );
  const groups = boardGroups(cards, 'bot', (id) => names.get(id), translate);
  expect(groups.map(({ label }) => label)).toEqual(['Ada', 'Unknown', 'Zed', 'Unassigned']);
});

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
