import type { TranscriptRowModel } from '../messages/transcriptRow';

/** The newest rows are always laid out, so that the end of a conversation stands still. */
const ALWAYS_RENDERED_ROWS = 6;

export interface PlacedRow {
  row: TranscriptRowModel;
  /** On the first row of a day: the day and the time. */
  dayLabel: string | null;
  /** Somebody else speaks from here on. */
  isSpaced: boolean;
  /** May be left out of the layout while it is out of sight. */
  isSkippable: boolean;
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
      isSkippable: index < rows.length - ALWAYS_RENDERED_ROWS,
    };
  });
