import { expect, test } from 'vitest';
import type { ToolCallRow } from '../messages/transcriptRow';
import { toolCallOutcome } from './toolCallOutcome';

const call = (toolName: string, output?: string, status: ToolCallRow['status'] = 'ok') =>
  ({ type: 'tool-call', toolCallId: 'call', toolName, status, output }) as ToolCallRow;

test.each([
  ['shell', 'exit 0', 'ok'],
  ['shell', 'exit 1', 'error'],
  ['shell', 'exit 127: not found', 'error'],
  ['shell', 'exit 1st', 'ok'],
  ['shell', 'shell "npm test" failed: no such folder', 'error'],
  ['shell', 'shell: the turn was cancelled by the user', 'incomplete'],
  ['code_task', 'code_task · stalled after 3 steps', 'error'],
  ['browser_navigate', 'navigate failed: timeout', 'error'],
  ['fs_read', 'fs_read refused: outside the workspace', 'error'],
  ['memory_search', 'memory_search failed: nothing', 'ok'],
  ['present_visual', 'present_visual refused: too many blocks', 'error'],
  ['anything', 'INVALID_ARGUMENTS: path', 'error'],
  ['gmail__GMAIL_SEND_EMAIL', 'The tool reported an error.\nQuota', 'error'],
  ['gmail__GMAIL_SEND_EMAIL', '{"successful":false}', 'error'],
  ['save_skill', '{"successful":false}', 'ok'],
  ['save_skill', '{"isError":true}', 'error'],
  ['local_code_task', '{"outcome":{"status":"refused"}}', 'error'],
  ['local_code_task', '{"outcome":{"status":"uncertain"}}', 'incomplete'],
  [
    'local_code_task',
    '{"outcome":{"status":"uncertain"},"output":{"text":"local_code_task · failed"}}',
    'error',
  ],
  ['local_code_task', '{"output":{"text":"local_code_task · interrupted"}}', 'incomplete'],
])('%s that answered %j is shown as %s', (toolName, output, expected) => {
  expect(toolCallOutcome(call(toolName, output))).toBe(expected);
});

test('a call that its message has left behind will not complete any more', () => {
  const running = call('shell', undefined, 'running');
  const asking = call('shell', undefined, 'awaiting-approval');
  const settled = { streaming: false, pendingToolCalls: new Set<string>() };

  expect(toolCallOutcome(running, settled)).toBe('incomplete');
  expect(toolCallOutcome(running, { ...settled, streaming: true })).toBe('running');
  expect(toolCallOutcome(asking, settled)).toBe('incomplete');

  const waiting = { ...settled, pendingToolCalls: new Set(['call']) };
  expect(toolCallOutcome(asking, waiting)).toBe('awaiting-approval');
  expect(toolCallOutcome(running, waiting)).toBe('running');
});
