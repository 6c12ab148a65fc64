import { expect, test } from 'vitest';
import { findExchangeMessage } from './findExchangeMessage';
import type { TranscriptRowModel } from './transcriptRow';

const row = (
  id: string,
  createdAt: number,
  more: Partial<TranscriptRowModel> = {},
): TranscriptRowModel => ({
  id,
  createdAt,
  author: 'BOT',
  parts: [],
  timeLabel: '',
  dateLabel: '',
  stopReason: null,
  ...more,
});
const sent = (input: object) => ({
  parts: [
    {
      type: 'tool-activity' as const,
      calls: [
        {
          type: 'tool-call' as const,
          toolCallId: 's',
          toolName: 'send_message',
          input,
          status: 'ok' as const,
        },
      ],
    },
  ],
});

const rows = [
  row('asked', 0, sent({ message: 'Could you check the map\n  tiles, please?' })),
  row('asked again', 1000, sent({ content: 'Could you check the map tiles, PLEASE? Thanks' })),
  row('chain early', 400_000, { chainId: 'chain' }),
  row('chain late', 402_000, { chainId: 'chain' }),
  row('notice', 401_000, { chainId: 'chain', author: 'SYSTEM' }),
  row('near', 900_000),
];

test.each([
  ['could you check the map tiles', null, 0, 'asked again'],
  ['could you', 'chain', 0, 'chain early'],
  ['', 'chain', 401_000, 'chain early'],
  ['', 'other chain', 780_000, 'near'],
  ['', null, 779_999, null],
])('finds %j of chain %s at %i in the row "%s"', (excerpt, chainId, timestamp, found) => {
  expect(findExchangeMessage(rows, { botId: 'ada', excerpt, chainId, timestamp })).toBe(found);
});
