/*
 * Runs the connectors of both providers against one set of line events. Each connector gets a fake
 * session starter that keeps the options it is given, and the tests then play the provider by
 * calling the callbacks in them. Events, and what is sent to the fakes, go into one log in the
 * order they happen. Reading the log empties it, so each expectation covers only what came since
 * the last. The later Fish tests put the real `startFishAgent` between the connector and a fake
 * room.
 */
import type { PartialOptions } from '@elevenlabs/client';
import type { FishCallSession } from '@tovrane/shared/rest';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { connectElevenLabsLine } from './connectElevenLabsLine';
import { createFishLineConnector, type FishAgentOptions } from './createFishLineConnector';
import type { CallRoomEvents } from './joinCallRoom';
import { startFishAgent } from './startFishAgent';
import type { VoiceLineEvents } from './voiceLine';

// Lets the tests step through the quiet spell to the millisecond, without waiting.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function logged() {
  const log: unknown[][] = [];
  // Makes a function that logs its name and whatever it is called with, so it can stand in for any
  // event or sending method.
  const note =
    (name: string) =>
    (...values: unknown[]) =>
      void log.push([name, ...values]);
  const events: VoiceLineEvents = {
    connected: note('connected'),
    disconnected: note('disconnected'),
    agentLine: note('agentLine'),
    userLine: note('userLine'),
    userSpeech: note('userSpeech'),
    agentSpeech: note('agentSpeech'),
    failed: note('failed'),
  };
  return {
    log,
    note,
    events,
    // `splice(0)` hands out the entries and empties the log in one step.
    news: () => log.splice(0),
    askBot: (text: string) => `Asked ${text}.`,
  };
}

const OVERRIDES = { prompt: 'Be kind.', firstMessage: 'Hi', voiceId: 'v', maxDurationSeconds: 60 };

/**
 * Resolves to the options that the connector built for the client. The session is an empty object,
 * as these tests only call the callbacks.
 */
async function startElevenLabs(language?: string) {
  const { events, askBot, news } = logged();
  let options!: PartialOptions;
  await connectElevenLabsLine(
    {
      line: {
        provider: 'elevenlabs',
        signedUrl: 'wss://voice.test/',
        overrides: { ...OVERRIDES, ...(language && { language }) },
      },
      askBot,
      events,
      signal: new AbortController().signal,
    },
    async (given) => {
      options = given;
      return {} as never;
    },
  );
  return { options, news };
}

// Only `pt-br` and `zh` reach the agent as a language override; with `pt`, `en` or none, the
// override stays undefined.
test.each([
  [undefined, undefined],
  ['pt', undefined],
  ['en', undefined],
  ['pt-br', 'pt-br'],
  ['zh', 'zh'],
])('an ElevenLabs agent asked for %s speaks %s', async (wanted, spoken) => {
  const { options } = await startElevenLabs(wanted);
  expect(options.overrides?.agent?.language).toBe(spoken);
});

test('an ElevenLabs agent’s requests and events reach the call', async () => {
  const { options, news } = await startElevenLabs();
  const ask = options.clientTools!.ask_bot!;
  // A number is turned into text, while an empty or missing request, or no parameters at all, gets
  // an answer without the bot being asked.
  expect([{ request: 5 }, { request: '' }, {}, null].map(ask)).toEqual([
    'Asked 5.',
    'Nothing was asked.',
    'Nothing was asked.',
    'Nothing was asked.',
  ]);
  // A score of 0.5 does not count as speech yet.
  options.onVadScore!({ vadScore: 0.5 });
  options.onMessage!({ message: 'Well', role: 'agent', source: 'ai' });
  options.onDisconnect!({ reason: 'user' });
  // An end by error tells `failed` before `disconnected`; the end by the user above tells only
  // `disconnected`.
  options.onDisconnect!({ reason: 'error', message: 'gone', context: { type: 'close' } });
  expect(news()).toEqual([
    ['userSpeech', false],
    ['agentLine', 'Well'],
    ['disconnected'],
    ['failed', 'The call had a problem with its connection.'],
    ['disconnected'],
  ]);
});

/**
 * Connects with a fake agent session and returns both ends: `line` as the call uses it, and
 * `client`, the callbacks by which the agent would report.
 */
async function startFish() {
  const { events, askBot, note, news } = logged();
  let client!: FishAgentOptions;
  const line = await createFishLineConnector(async (given) => {
    client = given;
    return {
      mode: 'listening',
      sendUserMessage: (text, { audio }) => note('sent')(text, audio),
      sendUserActivity: note('activity'),
      // Fails on purpose: muting below must neither log an event nor leave a rejection unhandled,
      // which Vitest would report as an error.
      setMicMuted: () => Promise.reject(new Error('no microphone')),
      end: async () => note('ended')(),
    };
  })({
    line: { provider: 'fish', session: {} as never },
    askBot,
    events,
    signal: new AbortController().signal,
  });
  return { line, client, news };
}

test('a Fish agent is told the latest update after a quiet spell, and answers it unseen', async () => {
  const { line, client, news } = await startFish();
  // Unlike the ElevenLabs tool, this one takes a number for no request.
  expect(client.clientTools.ask_bot!({ request: 5 })).toBe('Nothing was asked.');
  line.setMicMuted(true);
  client.onModeChange('thinking');
  line.sendContextualUpdate('one');
  // Far longer than the quiet spell, yet `one` stays unsent because the agent is thinking.
  await vi.advanceTimersByTimeAsync(5000);
  client.onModeChange('listening');
  // Listening for 1000 ms is still too short for `one` to go out.
  await vi.advanceTimersByTimeAsync(1000);
  client.onUserTranscript({ segmentId: 'typed_1', isFinal: true });
  // Neither this unfinished segment nor the typed one before it puts anything in the log.
  client.onUserTranscript({ segmentId: 's', isFinal: false });
  // Takes the place of `one`, which is never sent.
  line.sendContextualUpdate('two');
  // One millisecond short of the 1200 that must pass in quiet, so the log holds only the two mode
  // changes.
  await vi.advanceTimersByTimeAsync(1199);
  expect(news()).toEqual([
    ['agentSpeech', false],
    ['agentSpeech', false],
  ]);
  // Completes the 1200 ms: `two` goes out with `audio` false, and the agent's answer to it is not
  // told as a line.
  await vi.advanceTimersByTimeAsync(1);
  client.onAgentResponse('Noted.');
  expect(news()).toEqual([['sent', 'two', false]]);

  // A message in the person's name goes out at once with `audio` true, and its answer is told.
  line.sendUserMessage('Hello');
  client.onAgentResponse('Hi!');
  expect(news()).toEqual([
    ['sent', 'Hello', true],
    ['agentLine', 'Hi!'],
  ]);
  line.sendContextualUpdate('three');
  // Drops the waiting `three`; `four`, which comes after the end, is not sent either.
  client.onDisconnect();
  line.sendContextualUpdate('four');
  await vi.advanceTimersByTimeAsync(5000);
  expect(news()).toEqual([['disconnected']]);
});

test('a Fish agent is met in its room, and says there what it does and wants', async () => {
  const { events, askBot, note, news } = logged();
  let agent!: CallRoomEvents;
  const connect = createFishLineConnector((options) =>
    startFishAgent(async ({ address, token }, given) => {
      note('joined')(address, token);
      agent = given;
      // Told before the room is returned, as a real room may do; it must not show up as a mode.
      agent.agentState('initializing');
      return {
        send: note('sent'),
        setMicMuted: async () => {},
        // Closing the room leads to `left`, whichever side began it.
        leave: async () => agent.left(),
      };
    }, options),
  );
  const session = {
    session_id: 's',
    livekit_url: 'wss://room.test/',
    token: 't',
  } as FishCallSession;
  const { signal } = new AbortController();
  const line = await connect({ line: { provider: 'fish', session }, askBot, events, signal });
  expect(news()).toEqual([
    ['joined', 'wss://room.test/', 't'],
    ['connected', 's'],
  ]);

  agent.agentState('speaking');
  // Counts as listening, so the `listening` that follows adds no second event.
  agent.agentState('idle');
  agent.agentState('listening');
  // A type outside the schema, which must be passed over in silence.
  agent.agentEvent({ type: 'tool.started' });
  const call = { type: 'client_tool.call', callId: 'c', expectsResponse: true };
  agent.agentEvent({ ...call, toolName: 'ask_bot', params: { request: 'tea' } });
  // Without `params` the tool still runs, with an empty object.
  agent.agentEvent({ ...call, toolName: 'ask_bot' });
  // Every object inherits this name, so a plain lookup would find a function here.
  agent.agentEvent({ ...call, toolName: 'constructor' });
  agent.agentEvent({ type: 'error', code: 'provider_error' });
  line.sendUserMessage('Hello');
  // No time passes, but the promises that the tool answers wait for get to settle.
  await vi.advanceTimersByTimeAsync(0);
  const result = { type: 'client_tool.result', callId: 'c' };
  // `Hello` comes before the results, though it was sent last, because each answer first waits for
  // the joined room. It carries no `audio` field, which is only sent when false.
  expect(news()).toEqual([
    ['agentSpeech', true],
    ['agentSpeech', false],
    ['failed', 'The call had a problem with its connection.'],
    ['sent', { type: 'user.message', text: 'Hello' }],
    ['sent', { ...result, result: 'Asked tea.' }],
    ['sent', { ...result, result: 'Nothing was asked.' }],
    ['sent', { ...result, result: 'There is no tool "constructor".', isError: true }],
  ]);

  // The hang-up is sent before the room is left, and since the end was wanted, no `failed` comes
  // with it.
  await line.endSession();
  expect(news()).toEqual([['sent', { type: 'user.hangup' }], ['disconnected']]);
});

test.each([
  [{ type: 'session.ended', reason: 'limit' }, [['disconnected']]],
  // Broken off: the person is told why nobody speaks any more.
  [null, [['failed', 'The call had a problem with its connection.'], ['disconnected']]],
])('a Fish agent that leaves after saying %j', async (goodbye, told) => {
  const { events, askBot, news } = logged();
  let agent!: CallRoomEvents;
  const connect = createFishLineConnector((options) =>
    startFishAgent(async (_room, given) => {
      agent = given;
      return { send() {}, setMicMuted: async () => {}, leave: async () => agent.left() };
    }, options),
  );
  const { signal } = new AbortController();
  const line = { provider: 'fish' as const, session: {} as FishCallSession };
  await connect({ line, askBot, events, signal });
  // Throws away the `connected` entry, so that only the end is compared.
  news();
  if (goodbye) agent.agentEvent(goodbye);
  else agent.left();
  // After a goodbye the agent's room is left only once a promise has settled.
  await vi.advanceTimersByTimeAsync(0);
  expect(news()).toEqual(told);
});
