import type { PartialOptions } from '@elevenlabs/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { connectElevenLabsLine } from './connectElevenLabsLine';
import { createFishLineConnector, type FishAgentOptions } from './createFishLineConnector';
import type { VoiceLineEvents } from './voiceLine';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function logged() {
  const log: unknown[][] = [];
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
    news: () => log.splice(0),
    askBot: (text: string) => `Asked ${text}.`,
  };
}

const OVERRIDES = { prompt: 'Be kind.', firstMessage: 'Hi', voiceId: 'v', maxDurationSeconds: 60 };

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
    },
    async (given) => {
      options = given;
      return {} as never;
    },
  );
  return { options, news };
}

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
  expect([{ request: 5 }, { request: '' }, {}, null].map(ask)).toEqual([
    'Asked 5.',
    'Nothing was asked.',
    'Nothing was asked.',
    'Nothing was asked.',
  ]);
  options.onVadScore!({ vadScore: 0.5 });
  options.onMessage!({ message: 'Well', role: 'agent', source: 'ai' });
  options.onDisconnect!({ reason: 'user' });
  options.onDisconnect!({ reason: 'error', message: 'gone', context: { type: 'close' } });
  expect(news()).toEqual([
    ['userSpeech', false],
    ['agentLine', 'Well'],
    ['disconnected'],
    ['failed', 'The call had a problem with its connection.'],
    ['disconnected'],
  ]);
});

async function startFish() {
  const { events, askBot, note, news } = logged();
  let client!: FishAgentOptions;
  const line = await createFishLineConnector(async (given) => {
    client = given;
    return {
      mode: 'listening',
      sendUserMessage: (text, { audio }) => note('sent')(text, audio),
      sendUserActivity: note('activity'),
      setMicMuted: () => Promise.reject(new Error('no microphone')),
      end: async () => note('ended')(),
    };
  })({ line: { provider: 'fish', session: {} as never }, askBot, events });
  return { line, client, news };
}

test('a Fish agent is told the latest update after a quiet spell, and answers it unseen', async () => {
  const { line, client, news } = await startFish();
  expect(client.clientTools.ask_bot!({ request: 5 })).toBe('Nothing was asked.');
  line.setMicMuted(true);
  client.onModeChange('thinking');
  line.sendContextualUpdate('one');
  await vi.advanceTimersByTimeAsync(5000);
  client.onModeChange('listening');
  await vi.advanceTimersByTimeAsync(1000);
  client.onUserTranscript({ segmentId: 'typed_1', isFinal: true });
  client.onUserTranscript({ segmentId: 's', isFinal: false });
  line.sendContextualUpdate('two');
  await vi.advanceTimersByTimeAsync(1199);
  expect(news()).toEqual([
    ['agentSpeech', false],
    ['agentSpeech', false],
  ]);
  await vi.advanceTimersByTimeAsync(1);
  client.onAgentResponse('Noted.');
  expect(news()).toEqual([['sent', 'two', false]]);

  line.sendUserMessage('Hello');
  client.onAgentResponse('Hi!');
  expect(news()).toEqual([
    ['sent', 'Hello', true],
    ['agentLine', 'Hi!'],
  ]);
  line.sendContextualUpdate('three');
  client.onDisconnect();
  line.sendContextualUpdate('four');
  await vi.advanceTimersByTimeAsync(5000);
  expect(news()).toEqual([['disconnected']]);
});
