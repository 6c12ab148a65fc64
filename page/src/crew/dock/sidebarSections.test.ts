import type { BotGroup } from '@tovrane/shared/models';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { expect, test } from 'vitest';
import type { CrewRow } from '../model/crewRow';
import {
  filterSections,
  rowMatchesFilter,
  sidebarBotOrder,
  sidebarSections,
  splitCrew,
} from './sidebarSections';

const row = (id: string, bot: Partial<BotWithSandbox> = {}): CrewRow => ({
  id,
  bot: { id, name: id, role: 'Helper', groupId: null, status: 'IDLE', ...bot } as BotWithSandbox,
  preview: 'Hello',
  timeLabel: '',
});
const groups = ['office', 'home'].map((id) => ({ id, name: id }) as BotGroup);
const ids = (rows: readonly CrewRow[]) => rows.map(({ id }) => id).join(' ');

test.each([
  ['nobody is in a group', [row('ada'), row('pax')], null],
  ['the only group that a bot names is gone', [row('ada', { groupId: 'gone' })], null],
  [
    'some are in a group',
    [row('ada'), row('pax', { groupId: 'home' }), row('iris', { groupId: 'gone' })],
    ['section:home: pax', 'section:unassigned: ada iris'],
  ],
  [
    'all are in groups, whose order counts',
    [row('ada', { groupId: 'home' }), row('pax', { groupId: 'office' })],
    ['section:office: pax', 'section:home: ada'],
  ],
])('the list of bots when %s', (_, rows, expected) => {
  const sections = sidebarSections(rows, groups, new Map());
  expect(sections?.map((section) => `${section.id}: ${ids(section.rows)}`) ?? null).toEqual(
    expected,
  );
});

test('a heading counts the news and the waiting bots of its whole group, also under a filter', () => {
  const waiting = { groupId: 'home', status: 'AWAITING_APPROVAL' } as const;
  const rows = [row('pax', waiting), row('ada', waiting), row('iris', { groupId: 'home' })];
  const sections = sidebarSections(rows, groups, new Map([['pax', 3]]))!;
  const [home] = filterSections(sections, 'iris');
  expect(home).toMatchObject({ unread: 3, approvalBots: [{ id: 'pax' }, { id: 'ada' }] });
  expect(ids(home!.rows)).toBe('iris');
  expect(filterSections(sections, 'nobody')).toEqual([]);
});

test.each([
  [' ADA ', true],
  ['keep', true],
  ['hello', false],
])('the filter %j finds Ada, the bookkeeper, who last said hello: %s', (filter, expected) => {
  expect(rowMatchesFilter(row('a', { name: 'Ada', role: 'Bookkeeper' }), filter)).toBe(expected);
});

test('the crew from top to bottom: the main bot, the pinned ones, then group by group', () => {
  const { mainRow, pinned, rest } = splitCrew([
    row('ada'),
    row('wren', { pinned: true, groupId: 'home' }),
    row('pax', { groupId: 'home' }),
    row('boss', { kind: 'MAIN', pinned: true }),
  ]);
  const listed = sidebarBotOrder(rest, sidebarSections(rest, groups, new Map()));
  expect(`${mainRow?.id} | ${ids(pinned)} | ${ids(listed)}`).toBe('boss | wren | pax ada');
});
