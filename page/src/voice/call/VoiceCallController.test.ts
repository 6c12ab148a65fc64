import type { StartCallResponse } from '@tovrane/shared/rest';
import type { RunSettledPayload } from '@tovrane/shared/ws';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiRequestError } from '../../api/apiFailure';
import { VoiceCallController, type CallControllerDeps } from './VoiceCallController';
import type { VoiceLineConnection, VoiceLineOptions } from './voiceLine';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const RESPONSE: StartCallResponse = {
  callId: 'call',
  line: {
    provider: 'elevenlabs',
    signedUrl: 'wss://voice.test/',
    overrides: { prompt: 'p', firstMessage: 'f', voiceId: 'v', maxDurationSeconds: 1 },
  },
};

function makeCall(deps: Partial<CallControllerDeps> = {}) {
  const log: string[] = [];
  const connection: VoiceLineConnection = {
    sendUserMessage: (text) => void log.push(`say: ${text}`),
    sendContextualUpdate: (text) => void log.push(text),
    sendUserActivity: () => void log.push('activity'),
    setMicMuted: (isMuted) => void log.push(`muted: ${isMuted}`),
    endSession: async () => void log.push('line closed'),
  };
  let line!: VoiceLineOptions;
  let messages = 0;
  const call = new VoiceCallController({
    bot: { id: 'ada', name: 'Ada' },
    start: async () => RESPONSE,
    update: async (_id, body) => void log.push(JSON.stringify(body)),
    connect: async (options) => {
      line = options;
      return connection;
    },
    sendToBot: async () => `m${++messages}`,
    onChange() {},
    ...deps,
  });
  return {
    call,
    connection,
    /** What the line and the orchestrator were told since the last look. */
    news: () => log.splice(0),
    settle: (messageIds: string[], outcome: RunSettledPayload['outcome'], reply: string | null) =>
      call.runSettled({ botId: 'ada', threadId: 't', runId: 'r', messageIds, outcome, reply }),
    async connect() {
      await call.start();
      line.events.connected('conversation');
      await pass(0);
      log.splice(0);
      return line;
    },
  };
}

const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);
const readAloud = (text: string) => `say: Read this answer to the user as Ada: ${text}`;

test('a spoken request is posted once, and its answer read when nobody speaks', async () => {
  const { call, news, settle, connect } = makeCall();
  const { askBot, events } = await connect();
  const replies = ['Book "it"', 'Book "it"', 'Call Bo'].map(askBot);
  expect(replies).toEqual(['Sent.', 'Already in progress.', 'Sent.']);
  await pass(0);
  expect(news()).toEqual([
    'Work status: working on "Book \\"it\\"".',
    'Work status: working on "Call Bo".',
  ]);
  expect(call.state.waitingOnBot).toBe(true);

  events.agentSpeech(true);
  settle(['m2', 'elsewhere', 'm1'], 'completed', '**Booked**');
  settle(['m1'], 'completed', 'Twice');
  expect(news()).toEqual(['Work status: finished "Call Bo", "Book \\"it\\"". The answer follows.']);
  expect(call.state.waitingOnBot).toBe(false);
  events.agentSpeech(false);
  await pass(1199);
  expect(news()).toEqual([]);
  await pass(1);
  expect(news()).toEqual([readAloud('Booked.')]);
});

test.each([
  ['failed', 'Half', 'could not finish', 'I couldn’t finish that. The details are on screen.'],
  ['stopped', 'Half', 'stopped', 'I stopped working on that.'],
  ['completed', '---', 'finished', 'I’ve finished. The details are on screen.'],
] as const)(
  'a run that %s before its message is known counts',
  async (outcome, reply, word, said) => {
    const { news, settle, connect } = makeCall();
    const { askBot } = await connect();
    askBot('Go');
    settle(['m1'], outcome, reply);
    await pass(0);
    expect(news()).toEqual([
      'Work status: working on "Go".',
      `Work status: ${word} "Go". The answer follows.`,
      readAloud(said),
    ]);
  },
);

test('a request that does not arrive, or that the bot forgets, is told of', async () => {
  const sendToBot = vi
    .fn<CallControllerDeps['sendToBot']>()
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue('m');
  const { call, news, connect } = makeCall({ sendToBot });
  const { askBot } = await connect();
  askBot('Go');
  await pass(0);
  expect(news()).toEqual([
    'Work status: "Go" did not reach the work; ask the user to say it again.',
    readAloud('That didn’t reach me. Could you say it again?'),
  ]);
  call.botStatusChanged('IDLE');
  askBot('Go');
  await pass(15_000);
  call.botStatusChanged('THINKING');
  await pass(15_000);
  call.botStatusChanged('ERROR');
  await pass(19_999);
  expect(call.state.waitingOnBot).toBe(true);
  news();
  await pass(1);
  expect(news()).toEqual([
    'Work status: stopped "Go". The answer follows.',
    readAloud('I’ve stopped working on that. The details are on screen.'),
  ]);
});

test('an answer that came while nobody could tell of it is read from the conversation', async () => {
  const { call, news, connect } = makeCall();
  const { askBot } = await connect();
  ['Go', 'Stay'].map(askBot);
  await pass(0);
  call.botStatusChanged('IDLE');
  news();
  call.catchUp((id) => (id === 'm1' ? 'Gone' : null));
  expect(news()).toEqual(['Work status: finished "Go". The answer follows.', readAloud('Gone.')]);
  call.catchUp(() => 'Stayed');
  news();
  // Nothing is left that could be given up.
  await pass(30_000);
  expect(news()).toEqual([]);
});

test('the agent hears of progress and approvals, and breaks a long silence', async () => {
  const { call, news, connect } = makeCall();
  const { askBot } = await connect();
  askBot('Go');
  await pass(0);
  news();
  call.runProgress('Doing: A.');
  await pass(1000);
  call.runProgress('Doing: B.');
  await pass(2000);
  expect(news()).toEqual(['Work status: in progress. Doing: A.']);
  await pass(8000);
  expect(news()).toEqual(['activity', 'activity', 'Work status: in progress. Doing: B.']);
  await pass(34_000);
  expect(news()).toContain('say: Give the user a short update on how the work is going, as Ada.');
  call.approvalWaiting();
  call.approvalsAnswered();
  call.approvalsAnswered();
  expect(news()).toEqual([
    'Work status: waiting for the user to answer an approval on screen.',
    readAloud('I need you to approve something on screen before I can carry on.'),
    'Work status: the approval was answered; work carries on.',
  ]);
});

test('nobody tells of work that the bot has not got yet', async () => {
  const { news, connect } = makeCall({ sendToBot: () => new Promise(() => {}) });
  const { askBot } = await connect();
  askBot('Go');
  await pass(60_000);
  expect(new Set(news())).toEqual(new Set(['activity']));
});

test('a request that waits for an approval says so, whoever answers it', async () => {
  const { call, news, settle, connect } = makeCall();
  // It was open before the call, and nobody has asked for anything yet.
  call.approvalWaiting();
  const { askBot } = await connect();
  askBot('Go');
  await pass(0);
  expect(news()).toEqual([
    'Work status: working on "Go".',
    'Work status: waiting for the user to answer an approval on screen.',
    readAloud('I need you to approve something on screen before I can carry on.'),
  ]);
  settle(['m1'], 'stopped', null);
  call.approvalsAnswered();
  expect(news()).toEqual([
    'Work status: stopped "Go". The answer follows.',
    readAloud('I stopped working on that.'),
  ]);
});

test('the limit lets the agent finish its sentence, but not its speech', async () => {
  const start = async () => ({ ...RESPONSE, maxDurationSeconds: 60 });
  const { call, news, connect } = makeCall({ start });
  const { events, askBot } = await connect();
  events.agentLine('[laughs softly] Well  [1] then');
  expect(call.state.caption).toBe('Well [1] then');
  events.agentSpeech(true);
  events.failed('Crackling.');
  await pass(64_999);
  expect(call.state.phase).toBe('live');
  await pass(1);
  expect(news()).toEqual(['line closed', '{"ended":true}']);
  expect(call.state).toMatchObject({ phase: 'idle', error: 'Crackling.', speaking: false });
  expect(askBot('Late')).toBe('The call has ended.');
});

test('a call that may last for a month goes on', async () => {
  const start = async () => ({ ...RESPONSE, maxDurationSeconds: 30 * 24 * 3600 });
  const { call, connect } = makeCall({ start });
  await connect();
  await pass(60_000);
  expect(call.state.phase).toBe('live');
});

const refused = new ApiRequestError({ code: 'CONFLICT', message: 'No voice here.' });

test.each<[string, Partial<CallControllerDeps>, string, string[]]>([
  ['is refused', { start: () => Promise.reject(refused) }, 'No voice here.', []],
  [
    'breaks',
    { start: () => Promise.reject(new Error('?')) },
    'The call couldn’t start. Try again.',
    [],
  ],
  [
    'has no line',
    { start: async () => ({ callId: 'call' }) },
    'The call had a problem with its connection.',
    ['{"ended":true}'],
  ],
  [
    'cannot connect',
    { connect: () => Promise.reject(new Error('?')) },
    'The call couldn’t connect. Try again.',
    ['{"ended":true}'],
  ],
])('a call that %s says so', async (_why, deps, error, reports) => {
  const { call, news } = makeCall(deps);
  await call.start();
  expect(call.state).toMatchObject({ phase: 'idle', error });
  expect(news()).toEqual(reports);
});

test.each(['start', 'connect'] as const)(
  'hanging up during “%s” leaves neither a line nor a record open',
  async (step) => {
    let goOn = () => {};
    const gate = new Promise<void>((resolve) => {
      goOn = resolve;
    });
    const { call, connection, news } = makeCall({
      start: async () => (step === 'start' && (await gate), RESPONSE),
      connect: async ({ events, signal }) => {
        signal.addEventListener('abort', () => events.failed('Closed.'));
        await gate;
        events.connected('conversation');
        return connection;
      },
    });
    const started = call.start();
    await pass(0);
    await call.hangUp();
    expect(call.state).toMatchObject({ phase: 'idle', error: null });
    goOn();
    await started;
    expect(call.state.phase).toBe('idle');
    expect(news()).toEqual(
      step === 'start' ? ['{"ended":true}'] : ['{"ended":true}', 'line closed'],
    );
  },
);
