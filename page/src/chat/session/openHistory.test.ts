import { expect, test } from 'vitest';
import { openHistory } from './openHistory';

const asked = { id: 'a', reason: 'tool_call' };
const stored = (id: string, runId?: string) => ({
  id,
  role: 'assistant' as const,
  metadata: runId ? { tanstack: { run: { id: runId } } } : {},
});

test.each([
  ['nothing goes on', null, null, ['x', 'y'], null],
  ['a run goes on', 'run', null, ['x'], 'run'],
  ['the run waits for the person', 'run', { runId: 'run', pending: [asked] }, ['x', 'y'], null],
  ['a run has ended in a question', null, { runId: 'run', pending: [asked] }, ['x', 'y'], null],
  ['another run than the active one asked', 'run', { runId: 'b', pending: [asked] }, ['x'], 'run'],
  ['nothing is left to answer', 'run', { runId: 'run', pending: [] }, ['x'], 'run'],
])('the first page, when %s', (_case, activeRunId, interrupts, shown, runToRead) => {
  const history = openHistory({
    messages: [stored('x'), stored('y', 'run')],
    activeRun: activeRunId === null ? null : { runId: activeRunId },
    interrupts,
    cursor: null,
  });
  expect(history.messages.map(({ id }) => id)).toEqual(shown);
  expect(history.runToRead).toBe(runToRead);
  expect(history.paused).toEqual(shown.length === 2 ? interrupts : null);
});
