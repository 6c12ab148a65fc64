import { expect, test } from 'vitest';
import type { TranscriptPart, TranscriptRowModel } from './transcriptRow';
import { visibleRows } from './visibleRows';

const row = (
  id: string,
  parts: (string | TranscriptPart)[],
  more: Partial<TranscriptRowModel> = {},
): TranscriptRowModel => ({
  id,
  author: 'BOT',
  parts: parts.map((part) => (typeof part === 'string' ? { type: 'text', text: part } : part)),
  timeLabel: '9:05 AM',
  dateLabel: 'Today',
  createdAt: 0,
  stopReason: null,
  ...more,
});

const tool = (toolName: string): TranscriptPart => ({
  type: 'tool-activity',
  calls: [{ type: 'tool-call', toolCallId: toolName, toolName, status: 'ok' }],
});
const reasoning: TranscriptPart = { type: 'reasoning-block', text: 'Hm' };
const delivered = (id: string, more: Partial<TranscriptRowModel> = {}) =>
  row(id, [`Your message to ${id} was delivered to their conversation.`], {
    author: 'SYSTEM',
    ...more,
  });

const isPartAlwaysShown = (part: TranscriptPart) =>
  part.type === 'tool-activity' && part.calls.some(({ toolName }) => toolName === 'present_visual');

const shown = (rows: TranscriptRowModel[], showWork: boolean, soughtId: string | null = null) =>
  visibleRows(rows, { showWork, isPartAlwaysShown, soughtId });

test('hiding the bots’ work leaves what they say, present and hand over', () => {
  const kept = [
    row('text', [reasoning, 'Done']),
    row('visual', [tool('present_visual')]),
    row('files', [tool('shell')], {
      attachments: [
        { id: 'a', filename: 'a', mimeType: '', sizeBytes: 1, kind: 'FILE', durationMs: null },
      ],
    }),
    row('cut off', [tool('shell')], { stopReason: 'length' }),
    row('topic', [], { author: 'SYSTEM', startsTopic: true }),
    row('task', [], { author: 'USER', taskId: 'task' }),
  ];
  const hidden = [row('thought', [reasoning]), row('tool', [tool('shell')]), row('empty', [' '])];
  expect(shown([...kept, ...hidden], false)).toEqual(kept);
  expect(shown(hidden, false, 'tool')).toEqual([hidden[1]]);
});

test('notices of deliveries on one day are one row, but for the one that somebody looks for', () => {
  const rows = [
    delivered('Ada'),
    delivered('Pax'),
    delivered('Lin'),
    delivered('Moe'),
    delivered('Kim', { dateLabel: 'Tomorrow' }),
  ];
  const receipts = (soughtId: string | null) =>
    shown(rows, false, soughtId).map(({ parts: [part] }) =>
      part?.type === 'delivery-receipts' ? part.receipts.map(({ recipient }) => recipient) : null,
    );
  expect(receipts(null)).toEqual([['Ada', 'Pax', 'Lin', 'Moe'], ['Kim']]);
  expect(receipts('Lin')).toEqual([['Ada', 'Pax'], null, ['Moe'], ['Kim']]);
});

test('what one bot does without a word is one row, which stays the same object', () => {
  const rows = [
    row('a', [tool('shell')]),
    row('b', [tool('read')]),
    row('teammate', [tool('shell')], { fromBotId: 'pax' }),
    row('c', [tool('shell')]),
    row('d', [tool('present_visual')]),
    row('e', [tool('shell')], { stopReason: 'interrupted' }),
    row('f', [tool('shell')], { live: true }),
  ];
  const first = shown(rows, true);
  expect(first.map(({ id }) => id)).toEqual(['a', 'teammate', 'c', 'd', 'e', 'f']);
  expect(first[0]?.parts).toMatchObject([
    { type: 'tool-activity', calls: [{ toolName: 'shell' }, { toolName: 'read' }] },
  ]);
  expect(shown(rows, true)[0]).toBe(first[0]);
});
