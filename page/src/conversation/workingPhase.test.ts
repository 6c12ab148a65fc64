import type { BotStatus } from '@tovrane/shared/enums';
import type { ToolInfo } from '@tovrane/shared/rest';
import { expect, test } from 'vitest';
import type { CodingTaskProgress } from '../messages/codingTaskProgress';
import type { ToolCallStatus, TranscriptRowModel } from '../messages/transcriptRow';
import { translate } from '../text/translation';
import { elapsedText } from './elapsedText';
import { workingPhase } from './workingPhase';

interface Case {
  calls?: [name: string, status: ToolCallStatus][];
  isLive?: boolean;
  status?: BotStatus;
  progress?: Partial<CodingTaskProgress>;
}

const tools = new Map([['run_skill', { label: 'Run a skill' } as ToolInfo]]);

function phaseOf({ calls = [], isLive = true, status = 'ACTING', progress }: Case) {
  const rows = [
    {
      live: isLive,
      parts: [
        {
          type: 'tool-activity',
          calls: calls.map(([toolName, state]) => ({
            toolCallId: toolName,
            toolName,
            status: state,
          })),
        },
      ],
    },
  ] as unknown as TranscriptRowModel[];
  const codingProgress = new Map(
    progress
      ? [['local_code_task', { step: 3, maxSteps: 0, ...progress } as CodingTaskProgress]]
      : [],
  );
  return workingPhase({ rows, status, tools, codingProgress }, translate);
}

const coding: Case['calls'] = [['local_code_task', 'running']];

test.each<[string, Case]>([
  ['Thinking', { status: 'THINKING' }],
  ['Working', {}],
  ['Working', { status: 'IDLE' }],
  // A call that runs tells more than the newest one.
  [
    'Running a command',
    {
      calls: [
        ['shell', 'running'],
        ['fs_read', 'ok'],
      ],
      status: 'THINKING',
    },
  ],
  [
    'Reviewing files',
    {
      calls: [
        ['shell', 'ok'],
        ['fs_read', 'ok'],
      ],
    },
  ],
  ['Thinking', { calls: [['fs_read', 'ok']], status: 'THINKING' }],
  ['Working', { calls: [['fs_read', 'running']], isLive: false }],
  ['Using Google docs', { calls: [['google_docs__CREATE', 'running']] }],
  ['Checking the page', { calls: [['browser_click', 'running']] }],
  ['Run a skill', { calls: [['run_skill', 'running']] }],
  ['Working', { calls: [['constructor', 'running']] }],
  ['Working on local code', { calls: coding }],
  ['Working on local code', { calls: coding, progress: { kind: 'started' } }],
  [
    'Waiting for local permission on Mara’s Mac',
    { calls: coding, progress: { kind: 'waiting_local_permission', connectorName: 'Mara’s Mac' } },
  ],
  [
    'Coding (3/9) · Run a command',
    { calls: coding, progress: { kind: 'step', maxSteps: 9, toolName: 'shell' } },
  ],
  ['Local coding (step 3) · reads', { calls: coding, progress: { kind: 'step', action: 'reads' } }],
])('“%s” for %j', (phase, situation) => {
  expect(phaseOf(situation)).toBe(phase);
});

test.each([
  [-5, '0s'],
  [59_999, '59s'],
  [60_000, '1m'],
  [61_000, '1m 1s'],
])('%d ms read %s', (milliseconds, text) => {
  expect(elapsedText(milliseconds, translate)).toBe(text);
});
