import type { BotGroup } from '@tovrane/shared/models';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { expect, test } from 'vitest';
import type { CrewRow } from '../model/crewRow';
import { createCrewReport } from '../../navigation/CrewReport';
import { crewGroupActions, crewRowActions } from './sidebarActions';

const failure = { code: 'CONFLICT', message: 'Busy' } as const;

/** A crew that writes down what it is asked, and refuses one thing. */
function setUp(refused?: string) {
  const asked: string[] = [];
  const ask = (operation: string) => (id: string, changes?: object) => {
    const call = [operation, id, changes && JSON.stringify(changes)].filter(Boolean).join(' ');
    asked.push(call);
    return Promise.resolve(call === refused ? { ok: false, failure } : { ok: true, value: {} });
  };
  const crew = { saveBot: ask('bot'), saveGroup: ask('group') } as never;
  return { asked, ports: { crew, report: createCrewReport(), dialogs: {} as never } };
}

const groups = [0, 5, 7].map((sortOrder, at) => ({ id: 'abc'[at], sortOrder }) as BotGroup);
const settled = () => new Promise((resolve) => setTimeout(resolve));

test.each([
  ['c', -1, undefined, ['group c {"sortOrder":1}', 'group b {"sortOrder":2}'], null],
  ['c', -1, 'group c {"sortOrder":1}', ['group c {"sortOrder":1}'], 'Busy'],
  ['a', -1, undefined, [], null],
  ['c', 1, undefined, [], null],
  ['gone', 1, undefined, [], null],
] as const)(
  'moving the group %s by %i while the orchestrator refuses %s',
  async (id, step, refused, expected, shown) => {
    const { asked, ports } = setUp(refused);
    crewGroupActions({ ...ports, groups }).move({ id } as BotGroup, step);
    await settled();
    expect(asked).toEqual(expected);
    expect(ports.report.botActionFailure.get()).toBe(shown);
  },
);

test('pinning turns round what the list holds, and forgets the failure before it', async () => {
  const { asked, ports } = setUp();
  ports.report.setBotActionFailure('Busy');
  const rows = [{ id: 'ada', bot: { pinned: true } as BotWithSandbox } as CrewRow];
  const { togglePin } = crewRowActions({ ...ports, rows, openProfile: () => {} });
  togglePin('gone');
  expect(ports.report.botActionFailure.get()).toBe('Busy');
  togglePin('ada');
  await settled();
  expect(asked).toEqual(['bot ada {"pinned":false}']);
  expect(ports.report.botActionFailure.get()).toBeNull();
});
