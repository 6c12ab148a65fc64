import type { RecordingStatusResponse } from '@tovrane/shared/rest';
import type { ServerFrame } from '@tovrane/shared/ws';
import { expect, test } from 'vitest';
import { crewReducer, type CrewAction } from './crewReducer';
import { INITIAL_CREW_STATE } from './crewState';
import { frame } from './FakeSocket';

const botId = 'bo';
const error = { code: 'NETWORK', message: 'No answer.' } as const;

const starting: CrewAction = { type: 'recording/starting', botId };
const stopping: CrewAction = { type: 'recording/stopping', botId };
const started = (recordingId: string): CrewAction => ({
  type: 'recording/started',
  botId,
  recordingId,
});

function framed(type: string, payload: object): CrewAction {
  return { type: 'ws/frame', frame: frame(type, payload, botId) as ServerFrame };
}
const event = (recordingId: string) =>
  framed('recording.event', { recordingId, type: 'click', counts: { x11: 1, cdp: 0 } });
const state = (recordingId: string, state: string) =>
  framed('recording.state', { recordingId, state });
const compiled = framed('skill.compiled', { recordingId: 'r1', skillId: 's1', name: 'Sort' });

const settled = (changes: Partial<RecordingStatusResponse>): CrewAction => ({
  type: 'recording/settled',
  botId,
  status: {
    id: 'r1',
    state: 'RECORDING',
    intent: null,
    cdpAvailable: true,
    warning: null,
    error: null,
    counts: { x11: 4, cdp: 5, atspi: 6 },
    skillId: null,
    ...changes,
  },
});

test.each<[string, CrewAction[], object]>([
  [
    'a start that fails',
    [starting, { type: 'recording/startFailed', botId, error }],
    {
      kind: 'failed',
      recordingId: null,
      message: 'No answer.',
    },
  ],
  [
    'a start that events have overtaken',
    [starting, event('r1'), { type: 'recording/startFailed', botId, error }],
    {
      kind: 'recording',
      lastType: 'click',
    },
  ],
  [
    'an answered start that events have overtaken',
    [starting, event('r1'), started('r1')],
    {
      kind: 'recording',
      counts: { x11: 1, cdp: 0 },
    },
  ],
  [
    'a stop that fails',
    [started('r1'), event('r1'), stopping, { type: 'recording/stopFailed', botId, error }],
    {
      kind: 'recording',
      lastType: 'click',
      error: 'Could not stop the recording. No answer.',
    },
  ],
  [
    'a skill after its recording is ready',
    [started('r1'), state('r1', 'READY'), compiled],
    {
      kind: 'ready',
      skillId: 's1',
      skillName: 'Sort',
    },
  ],
  [
    'a skill before its recording is ready',
    [started('r1'), state('r1', 'COMPILING'), compiled, state('r1', 'READY')],
    {
      kind: 'ready',
      skillId: 's1',
      skillName: 'Sort',
    },
  ],
  [
    'details of a ready one',
    [started('r1'), compiled, settled({ state: 'READY', warning: 'TIME_LIMIT' })],
    {
      kind: 'ready',
      skillId: 's1',
      skillName: 'Sort',
      warning: 'TIME_LIMIT',
      counts: { x11: 4, cdp: 5 },
    },
  ],
  [
    'one that made nothing',
    [started('r1'), stopping, state('r1', 'FAILED')],
    {
      kind: 'failed',
      message: 'The recording failed and no skill was produced.',
    },
  ],
  [
    'a read that finds it ended',
    [started('r1'), stopping, settled({ state: 'FAILED', error: 'Disk full.' })],
    {
      kind: 'failed',
      message: 'Disk full.',
    },
  ],
  ['a discard', [started('r1'), settled({ state: 'DISCARDED' })], { kind: 'none' }],
  [
    'a discard that fails',
    [started('r1'), { type: 'recording/discardFailed', botId, error }],
    {
      kind: 'recording',
      error: 'Could not discard the recording. No answer.',
    },
  ],
  [
    'late news of an earlier one',
    [
      started('r2'),
      event('r1'),
      state('r1', 'RECORDING'),
      compiled,
      settled({ state: 'READY' }),
      settled({ state: 'DISCARDED' }),
    ],
    {
      kind: 'recording',
      recordingId: 'r2',
    },
  ],
  [
    'a new one after a ready one',
    [started('r1'), state('r1', 'READY'), state('r2', 'RECORDING')],
    {
      kind: 'recording',
      recordingId: 'r2',
    },
  ],
])('%s', (_what, actions, recording) => {
  const { recordingByBot } = actions.reduce(crewReducer, INITIAL_CREW_STATE);
  expect({ kind: 'none', ...recordingByBot.get(botId) }).toMatchObject(recording);
});

test('a frame that names no bot finds the one with its recording', () => {
  const { botId: _, ...unnamed } = frame('recording.state', { recordingId: 'r1', state: 'READY' });
  const action = { type: 'ws/frame', frame: unnamed as ServerFrame } as const;
  const { recordingByBot } = [started('r1'), action].reduce(crewReducer, INITIAL_CREW_STATE);
  expect(recordingByBot.get(botId)?.kind).toBe('ready');
});
