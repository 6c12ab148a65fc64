import { expect, test } from 'vitest';
import type { PartContext } from '../messages/partRenderers';
import type { ToolCallRow } from '../messages/transcriptRow';
import { collapseRepeatedCalls } from './collapseRepeatedCalls';

const context = { streaming: true, pendingToolCalls: new Set<string>() } as unknown as PartContext;
const email = (toolCallId: string, to: string, body: string): ToolCallRow => ({
  type: 'tool-call',
  toolCallId,
  toolName: 'preview_email',
  input: { to, subject: 'March', body },
  status: 'ok',
});

test('attempts at one email are one card, where the last of them stands', () => {
  const rows = [
    email('first', 'ana', 'Hi'),
    email('other', 'ben', 'Hi'),
    email('second', 'ana', 'Hello'),
  ];
  expect(
    collapseRepeatedCalls(rows, context).map(({ row, count }) => [row.toolCallId, count]),
  ).toEqual([
    ['other', 1],
    ['second', 2],
  ]);
});
