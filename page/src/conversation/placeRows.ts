import type { TranscriptRowModel } from '../messages/transcriptRow';

export interface PlacedRow {
  row: TranscriptRowModel;
  /** On the first row of a day: the day and the time. */
  dayLabel: string | null;
  /** Somebody else speaks from here on. */
  isSpaced: boolean;
}

export const placeRows = (rows: readonly TranscriptRowModel[]): PlacedRow[] =>
  rows.map((row, index) => {
    const previous = rows[index - 1];
    const isNewDay = row.dateLabel !== previous?.dateLabel;
    const isNewSpeaker =
      row.author !== previous?.author ||
      row.fromBotId !== previous.fromBotId ||
      row.author === 'SYSTEM';
    return {
      row,
      dayLabel: isNewDay ? `${row.dateLabel} ${row.timeLabel}`.trim() || null : null,
      isSpaced: isNewSpeaker && !isNewDay,
    };
  });
