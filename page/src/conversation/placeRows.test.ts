import { expect, test } from 'vitest';
import type { TranscriptRowModel } from '../messages/transcriptRow';
import { placeRows } from './placeRows';

const row = (more: Partial<TranscriptRowModel>) =>
  ({
    author: 'BOT',
    dateLabel: 'Today',
    timeLabel: '9:30',
    parts: [{ type: 'text', text: 'Hi' }],
    ...more,
  }) as TranscriptRowModel;
const thought = { type: 'reasoning-block', text: 'Hm' } as const;
const card = row({ parts: [{ type: 'tool-activity', calls: [] }, thought] });

test('days are named, and speakers and what is said below a card set apart', () => {
  const placed = placeRows(
    [
      row({ dateLabel: 'Yesterday' }),
      row({ author: 'USER' }),
      row({}),
      row({}),
      row({ fromBotId: 'otto' }),
      row({ author: 'SYSTEM' }),
      row({ author: 'SYSTEM' }),
      card,
      card,
      // What nobody sees parts nothing.
      row({ parts: [thought, { type: 'text', text: 'Hi' }] }),
      row({ author: 'USER' }),
    ],
    false,
    ({ type }) => type === 'tool-activity',
  );
  expect(placed.map(({ dayLabel, space }) => dayLabel ?? space)).toEqual([
    'Yesterday 9:30',
    'Today 9:30',
    'speaker',
    null,
    'speaker',
    'speaker',
    'speaker',
    'speaker',
    null,
    'card',
    'speaker',
  ]);
});
