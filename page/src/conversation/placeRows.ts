import type { TranscriptPart, TranscriptRowModel } from '../messages/transcriptRow';
import { isPartVisible, splitBubbleParts, type PartEntry } from '../messages/visibleRows';

export interface PlacedRow {
  row: TranscriptRowModel;
  /** On the first row of a day: the day and the time. */
  dayLabel: string | null;
  /** What the room above it sets apart: another speaker, or words that are no caption of a card. */
  space: 'speaker' | 'card' | null;
}

export function placeRows(
  rows: readonly TranscriptRowModel[],
  showWork: boolean,
  isCard: (part: TranscriptPart) => boolean,
): PlacedRow[] {
  const isSeen = (entry: PartEntry) => isPartVisible(entry, showWork, isCard);
  return rows.map((row, index) => {
    const previous = rows[index - 1];
    const isNewDay = row.dateLabel !== previous?.dateLabel;
    const isNewSpeaker =
      row.author !== previous?.author ||
      row.fromBotId !== previous.fromBotId ||
      row.author === 'SYSTEM';
    const last = previous && splitBubbleParts(previous.parts).findLast(isSeen);
    const isBelowCard =
      last !== undefined &&
      isCard(last.part) &&
      splitBubbleParts(row.parts).find(isSeen)?.kind === 'bubble';
    return {
      row,
      dayLabel: isNewDay ? `${row.dateLabel} ${row.timeLabel}`.trim() || null : null,
      space: isNewDay ? null : isNewSpeaker ? 'speaker' : isBelowCard ? 'card' : null,
    };
  });
}
