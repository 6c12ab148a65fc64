import { expect, test } from 'vitest';
import type { TranscriptRowModel } from '../messages/transcriptRow';
import { findLatestHandoff } from './findLatestHandoff';

const message = (id: string, toolName: string, ...outcomes: string[]) =>
  ({
    id,
    parts: [
      { type: 'text', text: '' },
      {
        type: 'tool-activity',
        calls: [
          {
            type: 'tool-call',
            toolCallId: id,
            toolName,
            status: 'running',
            input: { blocks: outcomes.map((outcome) => ({ kind: 'handoff', outcome })) },
          },
        ],
      },
    ],
  }) as unknown as TranscriptRowModel;

test('the last block of the last visual that can be read is the latest hand-off', () => {
  const rows = [
    message('first', 'present_visual', 'Begun'),
    message('second', 'present_visual', 'Nearly done', 'Done'),
    message('other tool', 'shell', 'Not a hand-off'),
    message('unreadable', 'present_visual', ''),
  ];
  expect(findLatestHandoff(rows)).toMatchObject({
    messageId: 'second',
    block: { outcome: 'Done' },
  });
  expect(findLatestHandoff(rows.slice(0, 1))?.messageId).toBe('first');
  expect(findLatestHandoff(rows.slice(2))).toBeNull();
});
