import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiRequestError } from '../../api/apiFailure';
import { createVoiceCapture } from './createVoiceCapture';
import type { RecorderDeps, RecorderHandlers } from './recorderDeps';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A microphone that hears something each quarter of a second. */
function makeCapture({
  deps = {},
  refuse = async () => {},
}: {
  deps?: Partial<RecorderDeps>;
  refuse?: () => Promise<void>;
} = {}) {
  const delivered: string[] = [];
  const microphone = { openTracks: 0 };
  let handlers!: RecorderHandlers;
  const capture = createVoiceCapture(async () => undefined, {
    async getUserMedia() {
      microphone.openTracks += 1;
      return { getTracks: () => [{ stop: () => (microphone.openTracks -= 1) }] } as never;
    },
    isTypeSupported: (type) => type === 'audio/mp4',
    createRecorder: (_stream, mimeType = '') => ({
      mimeType,
      start: () => handlers.data(new Blob(['…'])),
      stop: () => void setTimeout(handlers.stop, 10),
      listen(given) {
        handlers = given;
      },
    }),
    ...deps,
  });
  capture.deliverTo({
    async transcribe({ type }) {
      await refuse();
      return `heard ${type}`;
    },
    sendVoiceNote: ({ blob, durationMs }) =>
      void delivered.push(`sent ${blob.type} of ${durationMs}`),
    setAside: ({ durationMs }) => void delivered.push(`put aside ${durationMs}`),
  });
  capture.dictateTo((text) => void delivered.push(text));
  return { capture, delivered, microphone, platform: () => handlers };
}

const pass = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds);

test.each([
  ['dictation', 120_000, 'heard audio/mp4'],
  ['message', 300_000, 'sent audio/mp4 of 300010'],
] as const)('a %s ends by itself after %d ms and is not lost', async (purpose, limit, result) => {
  const { capture, delivered, microphone } = makeCapture();
  capture.start(purpose);
  capture.start('message');
  await pass(65_000);
  expect(capture.state.get()).toMatchObject({ purpose, stage: 'recording', elapsedMs: 65_000 });
  expect(microphone.openTracks).toBe(1);
  await pass(limit - 65_000);
  expect(capture.state.get().stage).toBe('working');
  await pass(10);
  expect(delivered).toEqual([result]);
  expect(capture.state.get()).toMatchObject({ purpose: null, stage: 'idle' });
  expect(microphone.openTracks).toBe(0);
});

test.each(['stop', 'error'] as const)(
  'a microphone that is gone (%s) ends the recording, and half a message is not sent but kept',
  async (event) => {
    const { capture, delivered, microphone, platform } = makeCapture();
    capture.start('message');
    await pass(1000);
    platform()[event]();
    await pass(0);
    expect(delivered).toEqual(['put aside 1000']);
    expect(capture.state.get().stage).toBe('idle');
    expect(microphone.openTracks).toBe(0);
  },
);

test.each(['while the microphone opens', 'while it records', 'while it stops'])(
  'discarding %s lets go of the microphone and delivers nothing',
  async (when) => {
    const { capture, delivered, microphone } = makeCapture();
    capture.start('message');
    if (when !== 'while the microphone opens') await pass(500);
    if (when === 'while it stops') capture.finish();
    capture.cancel();
    expect(capture.state.get().stage).toBe('idle');
    await pass(1000);
    expect([delivered, microphone.openTracks]).toEqual([[], 0]);
  },
);

test('a message goes to its bot, or waits there, though the person has turned to another one', async () => {
  const { capture, delivered, microphone } = makeCapture();
  capture.start('message');
  await pass(500);
  capture.finish();
  capture.leave();
  capture.deliverTo({
    transcribe: async () => '',
    sendVoiceNote: () => void delivered.push('sent to another'),
    setAside: ({ durationMs }) => void delivered.push(`put aside ${durationMs} for another`),
  });
  await pass(10);
  expect(delivered).toEqual(['sent audio/mp4 of 510']);

  capture.start('message');
  await pass(500);
  capture.leave();
  await pass(10);
  expect(delivered.slice(1)).toEqual(['put aside 510 for another']);
  expect(microphone.openTracks).toBe(0);
});

test.each([
  ['dictation', 'heard audio/mp4'],
  ['message', 'put aside 510'],
] as const)('a %s ends when nobody sees it any more, and is not lost', async (purpose, result) => {
  const { capture, delivered, microphone } = makeCapture();
  capture.start(purpose);
  await pass(500);
  capture.putAside();
  await pass(10);
  expect([delivered, microphone.openTracks]).toEqual([[result], 0]);
  expect(capture.state.get().stage).toBe('idle');
});

const named = (name: string) => Object.assign(new Error('?'), { name });

test.each([
  [
    'NotAllowedError',
    'Tovrane can’t use the microphone. Allow it in your system’s privacy settings.',
  ],
  ['OverconstrainedError', 'No microphone was found.'],
  ['AbortError', 'The recording couldn’t start. Try again.'],
])('a microphone that fails with %s is explained', async (name, text) => {
  const { capture } = makeCapture({ deps: { getUserMedia: () => Promise.reject(named(name)) } });
  capture.start('dictation');
  await pass(0);
  expect(capture.state.get()).toMatchObject({ stage: 'idle', error: text });
});

test('a recorder that cannot start lets go of the microphone', async () => {
  const createRecorder = () => {
    throw named('NotSupportedError');
  };
  const { capture, microphone } = makeCapture({ deps: { createRecorder } });
  capture.start('dictation');
  await pass(0);
  expect(capture.state.get().error).toBe('The recording couldn’t start. Try again.');
  expect(microphone.openTracks).toBe(0);
});

test('a refused recording is explained until the next one begins', async () => {
  const refused = new ApiRequestError({ code: 'INVALID_REQUEST', message: '' });
  const { capture } = makeCapture({ refuse: () => Promise.reject(refused) });
  capture.start('dictation');
  await pass(500);
  capture.finish();
  await pass(10);
  expect(capture.state.get()).toMatchObject({
    error: 'Nothing was heard in that recording.',
    canRetry: false,
  });
  capture.start('dictation');
  expect(capture.state.get().error).toBeNull();
});

test('a dictation outlives requests that fail', async () => {
  const refuse = vi.fn<() => Promise<void>>().mockResolvedValue();
  refuse.mockRejectedValueOnce(new Error('offline')).mockRejectedValueOnce(new Error('again'));
  const { capture, delivered } = makeCapture({ refuse });
  capture.start('dictation');
  await pass(500);
  capture.finish();
  await pass(10);
  capture.retry();
  expect(capture.state.get()).toMatchObject({ purpose: 'dictation', stage: 'working' });
  await pass(0);
  expect(capture.state.get()).toMatchObject({ stage: 'idle', canRetry: true });
  capture.retry();
  await pass(0);
  expect(delivered).toEqual(['heard audio/mp4']);
  expect(capture.state.get()).toMatchObject({ error: null, canRetry: false });
});
