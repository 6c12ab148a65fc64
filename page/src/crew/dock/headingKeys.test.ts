import type { BotGroup } from '@tovrane/shared/models';
import { expect, test } from 'vitest';
import type { CrewRow } from '../../messages/crewRow';
import { listStops, stepOverHeading } from './headingKeys';
import type { SidebarSection } from './sidebarSections';

const section = (id: string, bots: string[], collapsed?: boolean): SidebarSection => ({
  id,
  group: collapsed === undefined ? null : ({ id, collapsed } as BotGroup),
  rows: bots.map((bot) => ({ id: bot }) as CrewRow),
  unread: 0,
  approvalBots: [],
});
const sections = [
  section('office', ['ada', 'pax'], false),
  section('home', ['wren'], true),
  section('rest', ['iris']),
];

test.each([
  ['ada', -1, 'office:heading'],
  ['office:heading', 1, 'ada'],
  ['ada', 1, undefined], // from row to row the list finds the way itself
  ['pax', 1, 'home:heading'],
  ['home:heading', 1, 'iris'], // past a collapsed bot, and a heading with nothing to press
  ['iris', -1, 'home:heading'],
  ['office:heading', -1, 'office:heading'],
] as const)('an arrow key pressed on %s, by %i, leads to %s', (from, step, expected) => {
  expect(stepOverHeading(listStops(sections, false), from, step)).toBe(expected);
});

test('a filter opens every group and leaves nothing to press in its heading', () => {
  expect(listStops(sections, true).map(({ key }) => key)).toEqual(['ada', 'pax', 'wren', 'iris']);
});
