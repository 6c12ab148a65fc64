import type { BotGroup } from '@tovrane/shared/models';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { expect, test } from 'vitest';
import type { CrewRow } from '../model/crewRow';
import { listedCrew, stepOverHeading } from './listedCrew';
import type { SidebarSection } from './sidebarSections';

const section = (id: string, names: string[], collapsed?: boolean): SidebarSection => ({
  id,
  group: collapsed === undefined ? null : ({ id, name: id, collapsed } as BotGroup),
  rows: names.map((name) => ({ id: name, bot: { name, role: '' } as BotWithSandbox }) as CrewRow),
  unread: 0,
  approvalBots: [],
});
const sections = [
  section('Office', ['ada', 'pax'], false),
  section('Home', ['wren'], true),
  section('Rest', ['iris']),
];

test.each([
  ['ada', -1, 'Office'],
  ['Office', 1, 'ada'],
  ['ada', 1, undefined], // from row to row the list finds the way itself
  ['pax', 1, 'Home'],
  ['Home', 1, 'iris'], // past a collapsed bot, and a heading with nothing to press
  ['iris', -1, 'Home'],
  ['Office', -1, 'Office'],
] as const)('an arrow key pressed on %s, by %i, leads to %s', (from, step, expected) => {
  const listed = listedCrew([], sections, ' ');
  expect(stepOverHeading(listed.sections!, from, step)).toBe(expected);
});

test('a filter opens every group and leaves nothing to press in its heading', () => {
  expect(listedCrew([], sections, 'r').sections).toEqual([
    { id: 'Home', name: 'Home', isActive: false, bots: [{ id: 'wren', name: 'wren' }] },
    { id: 'Rest', name: null, isActive: false, bots: [{ id: 'iris', name: 'iris' }] },
  ]);
});
