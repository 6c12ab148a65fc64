/*
 * Runs partial progress reports through codingProgressText with the page's own translate and
 * compares the finished sentences, so a changed wording fails here as well as a changed choice of
 * message.
 */
import { expect, test } from 'vitest';
import type { CodingTaskProgress } from '../messages/codingTaskProgress';
import { translate } from '../text/translation';
import { codingProgressText } from './codingProgressText';

// Each row pairs the fields that matter with the text expected; undefined means that nothing is
// told.
test.each<[Partial<CodingTaskProgress>, string | undefined]>([
  [{ kind: 'step', step: 3 }, 'Step 3'],
  [
    { kind: 'step', step: 3, toolName: 'fs_edit', target: 'src/app.ts' },
    'Step 3 · Edit a file · src/app.ts',
  ],
  [{ kind: 'step', step: 3, maxSteps: 9, toolName: 'finish_task' }, 'Step 3/9 · Wrapping up'],
  [{ kind: 'started', modelLabel: 'Atlas' }, 'Starting coding task (Atlas)…'],
  [{ kind: 'started' }, undefined],
  [
    { kind: 'waiting_local_permission', connectorName: 'Laptop', title: 'npm test' },
    'Waiting for local permission on Laptop: npm test',
  ],
  [{ kind: 'finished' }, undefined],
])('%j reads %j', (progress, text) => {
  // Fills in the fields a row leaves out. The row is spread last and wins, and maxSteps 0 is what
  // makes the first rows read “Step 3” without a total.
  const known = { toolCallId: 'call', step: 0, maxSteps: 0, filesChangedCount: 0 };
  expect(codingProgressText({ ...known, ...progress } as CodingTaskProgress, translate)).toBe(text);
});
