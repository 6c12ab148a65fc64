import { ConnectorClientFrameSchema } from '@tovrane/shared/connectors';
import { expect, test } from 'vitest';
import { helloFrame, mapProgressUpdate, resultFrame } from './connectorFrames';

/** Longer than the orchestrator takes anywhere. */
const long = 'x'.repeat(30_000);
const [acpSessionId, agentName, toolCallId, toolKind] = [long, long, long, long];

const result = resultFrame(
  'task',
  {
    status: 'failed',
    acpSessionId,
    agentName,
    reportMode: 'summary',
    summary: '',
    filesChanged: [long, 'a.txt'],
    commandsRun: Array.from({ length: 300 }, () => ({ command: 'ls', status: 'completed' })),
    steps: 300,
    durationMs: 1,
    error: { code: 'ACP_SESSION_FAILED', message: long },
  },
  { gitBranch: long },
);

test.each([
  helloFrame({
    cliVersion: long,
    workspaceName: long,
    hostName: '',
    harnesses: [],
    defaultHarness: null,
    reportMode: 'full',
  }),
  mapProgressUpdate('task', {
    kind: 'started',
    acpSessionId,
    agentName,
    harness: 'codex',
    cwd: '/',
  }),
  mapProgressUpdate('task', {
    kind: 'step',
    acpSessionId: '',
    step: 1,
    toolKind,
    toolName: 'shell',
    title: '',
    target: long,
    file: long,
    filesChangedCount: 0,
  }),
  mapProgressUpdate('task', {
    kind: 'waiting_local_permission',
    acpSessionId,
    toolCallId,
    title: '',
    toolKind,
  }),
  mapProgressUpdate('task', { kind: 'resumed', acpSessionId, toolCallId, outcome: 'selected' }),
  result,
])('whatever an agent says fits into a frame: $type $kind', (frame) => {
  expect(ConnectorClientFrameSchema.safeParse(frame).error).toBeUndefined();
});

test('a path or a branch that is too long is left out, since a cut one is another', () => {
  expect(result.filesChanged).toEqual(['a.txt']);
  expect(result).not.toHaveProperty('gitBranch');
});
