import { expect, test } from 'vitest';
import type { TranscriptRowModel } from '../messages/transcriptRow';
import { placeRows } from './placeRows';

const row = (more: Partial<TranscriptRowModel>) =>
  ({ author: 'BOT', dateLabel: 'Today', timeLabel: '9:30', ...more }) as TranscriptRowModel;

test('days are named, and speakers set apart', () => {
  const placed = placeRows([
    row({ dateLabel: 'Yesterday' }),
    row({ author: 'USER' }),
    row({}),
    row({}),
    row({ fromBotId: 'otto' }),
    row({ author: 'SYSTEM' }),
    row({ author: 'SYSTEM' }),
  ]);
  expect(placed.map(({ dayLabel, isSpaced }) => dayLabel ?? isSpaced)).toEqual([
    'Yesterday 9:30',
    'Today 9:30',
    true,
    false,
    true,
    true,
    true,
  ]);
});
