import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { ServerFrame } from '@tovrane/shared/ws';
import { describe, expect, test } from 'vitest';
import { crewReducer, type CrewAction } from './crewReducer';
import { INITIAL_CREW_STATE, type CrewState } from './crewState';
import { frame } from './FakeSocket';

const bot = (id: string, changes: Partial<BotWithSandbox> = {}) =>
  ({
    id,
    status: 'IDLE',
    groupId: null,
    unreadCount: 0,
    sandbox: null,
    createdAt: new Date(0),
    updatedAt: new Date(0),
    ...changes,
  }) as BotWithSandbox;

const computer = { state: 'STOPPED', widthPx: 1, heightPx: 1, lastError: null };
const withComputer = { sandbox: computer as BotWithSandbox['sandbox'] };

const loaded = (...bots: BotWithSandbox[]): CrewAction => ({
  type: 'bots/loaded',
  bots,
  asked: { ...INITIAL_CREW_STATE, viewedBotId: 'ada' },
  since: [],
});

const framed = (type: string, payload: object, botId?: string): CrewAction => ({
  type: 'ws/frame',
  frame: frame(type, payload, botId) as ServerFrame,
});

const status = (botId: string, status: string) => framed('bot.status', { botId, status }, botId);

const after = (...actions: CrewAction[]): CrewState => actions.reduce(crewReducer, crew);

/** Ada's conversation is open, Bo has a computer. */
const crew = [
  loaded(bot('ada'), bot('bo', withComputer)),
  { type: 'selection/changed', botId: 'ada' } as const,
].reduce(crewReducer, INITIAL_CREW_STATE);

describe('a list of the bots', () => {
  test('leaves what is read in the open conversation read, and takes over the other counts', () => {
    const state = after(loaded(bot('ada', { unreadCount: 3 }), bot('bo', { unreadCount: 2 })));
    expect([...state.unreadByBot]).toEqual([
      ['ada', 0],
      ['bo', 2],
    ]);
  });

  test('ends the work of bots that it shows at rest', () => {
    const state = after(
      status('ada', 'THINKING'),
      status('bo', 'THINKING'),
      loaded(bot('ada', { status: 'THINKING' }), bot('bo')),
    );
    expect([...state.activityByBot.keys()]).toEqual(['ada']);
  });

  test('leaves every record that is still true in place', () => {
    const same = () => loaded(bot('ada'), bot('bo', withComputer));
    expect(after(same()).bots).toBe(crew.bots);
    const { bots } = after(loaded(bot('ada', { name: 'Ada' }), bot('bo', withComputer)));
    expect([bots[0] === crew.bots[0], bots[1] === crew.bots[1]]).toEqual([false, true]);
  });
});

test.each([
  ['a peer into a closed conversation', 'bo', { author: 'BOT', fromBotId: 'ada' }, 1, []],
  ['a peer into the open conversation', 'ada', { author: 'BOT', fromBotId: 'bo' }, 0, []],
  ['the person', 'bo', { author: 'USER', fromBotId: null }, 0, []],
  ['the bot itself', 'bo', { author: 'BOT', fromBotId: 'bo' }, 0, ['bo']],
  ['a bot that only the message names', undefined, { author: 'BOT', fromBotId: 'bo' }, 0, ['bo']],
])('a message of %s', (_who, botId, message, unread, working) => {
  const state = after(framed('message.created', message, botId));
  expect(state.unreadByBot.get(botId ?? 'bo')).toBe(unread);
  expect([...state.activityByBot.keys()]).toEqual(working);
});

test('a bot works from its first sign of it until it is told to rest', () => {
  const thinking = after(status('bo', 'THINKING'));
  const { startedAt } = thinking.activityByBot.get('bo')!;
  const acting = crewReducer(thinking, status('bo', 'ACTING'));
  expect(acting.activityByBot.get('bo')).toEqual({ startedAt, status: 'ACTING' });
  expect(crewReducer(acting, status('bo', 'AWAITING_APPROVAL')).activityByBot.size).toBe(0);
});

test.each([
  ['STALE_EPOCH', null, true],
  ['SCREEN_STREAM_LOST', 'SCREEN_STREAM_LOST', true],
  ['MODEL_FAILED', 'MODEL_FAILED', false],
])('after the error %s the bot shows %s and works on: %s', (code, shown, works) => {
  const state = after(status('bo', 'ACTING'), framed('error', { code, message: 'No.' }, 'bo'));
  expect(state.errorByBot.get('bo')?.code ?? null).toBe(shown);
  expect(state.activityByBot.has('bo')).toBe(works);
  const restarted = crewReducer(state, framed('run.started', { botId: 'bo' }, 'bo'));
  expect(restarted.errorByBot.size).toBe(0);
});

test('a refused approval shows its reason', () => {
  const refusal = { botId: 'bo', approved: false, reason: 'Not today.' };
  expect(after(framed('approval.resolved', refusal)).errorByBot.get('bo')).toEqual({
    code: 'APPROVAL_REFUSED',
    message: 'Not today.',
  });
});

test("a computer's start ends with the answer, a failure or the computer running", () => {
  const waking: CrewAction = { type: 'sandbox/waking', botId: 'bo' };
  const failure = { message: 'Full.' };
  const size = { widthPx: 1280, heightPx: 800 };
  const running = { botId: 'bo', state: 'RUNNING', ...size } as const;
  const fail = (code: 'SANDBOX_CAPACITY' | 'NETWORK') =>
    after(waking, { type: 'sandbox/wakeFailed', botId: 'bo', error: { ...failure, code } });
  expect(fail('SANDBOX_CAPACITY').wakeByBot.get('bo')).toEqual({ kind: 'capacity', ...failure });
  expect(fail('NETWORK').wakeByBot.get('bo')).toEqual({ kind: 'failed', ...failure });
  const status = { ...running, lastError: null };
  for (const action of [
    framed('sandbox.state', running, 'bo'),
    { type: 'sandbox/settled', botId: 'bo', status } as const,
  ]) {
    const state = after(waking, action);
    expect(state.wakeByBot.size).toBe(0);
    expect(state.bots[1]!.sandbox).toEqual({ ...computer, ...size, state: 'RUNNING' });
  }
});

test.each([
  ['bo', 'ERROR', true],
  ['bo', 'RUNNING', false],
  // It has no record until the list brings one.
  ['ada', 'ERROR', false],
] as const)(
  'a list that shows the computer of %s as %s: still starting %j',
  (id, state, starts) => {
    const sandbox = { ...computer, state } as BotWithSandbox['sandbox'];
    const list = loaded(bot('ada'), bot('bo', withComputer), bot(id, { sandbox }));
    expect(after({ type: 'sandbox/waking', botId: id }, list).wakeByBot.has(id)).toBe(starts);
  },
);

const group = (id: string, sortOrder: number, createdAt: number): CrewAction => ({
  type: 'group/saved',
  group: { id, sortOrder, createdAt: new Date(createdAt) } as never,
});

test('groups stand in their order, and a removed one lets its bots go', () => {
  const state = after(
    group('late', 1, 2),
    group('early', 1, 1),
    group('first', 5, 0),
    group('first', 0, 0),
    loaded(bot('ada', { groupId: 'late' }), bot('bo', { groupId: 'early' })),
    { type: 'group/removed', groupId: 'late' },
  );
  expect(state.groups.map(({ id }) => id)).toEqual(['first', 'early']);
  expect(state.bots.map(({ groupId }) => groupId)).toEqual([null, 'early']);
});

test('a change of the work reaches each list that shows something of it', () => {
  const state = after(framed('deliverable.changed', {}), { type: 'work/resync' });
  expect(state.work).toEqual({ tasks: 2, goals: 2, deliverables: 2, filing: 1 });
});

const seat = { botId: 'bo', mode: 'agent', epoch: 1, holder: null, observationRequired: false };
const moved = { botId: 'ada', state: 'STARTING', widthPx: 1, heightPx: 1 };

test.each<[string, CrewAction]>([
  ['the same control of a screen', framed('screen.control.state', { ...seat })],
  ['the state of a computer that the bot does not have', framed('sandbox.state', moved)],
  ['the status that the bot has', status('ada', 'IDLE')],
  ['news of an unknown recording', framed('recording.state', { recordingId: 'r', state: 'READY' })],
  [
    'a cleared conversation without news',
    framed('message.deleted', { botId: 'bo', cleared: true }),
  ],
  ['a bot that is not listed', { type: 'bot/patched', bot: bot('cy') }],
  [
    'an answer that is older than the list',
    { type: 'bot/patched', bot: bot('bo', { name: 'Old', updatedAt: new Date(-1) }) },
  ],
  [
    'the status of an answer',
    { type: 'bot/patched', bot: bot('bo', { ...withComputer, status: 'ACTING' }) },
  ],
  ['a group that is gone', { type: 'group/removed', groupId: 'g' }],
  ['the selection that stands', { type: 'selection/changed', botId: 'ada' }],
])('%s changes nothing', (_what, action) => {
  const state = after(framed('screen.control.state', seat));
  expect(crewReducer(state, action)).toBe(state);
});
