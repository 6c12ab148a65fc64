import { memo } from 'react';
import type { TranscriptMessageProps } from './messages/SpokenMessage';
import { TranscriptMessage } from './messages/TranscriptMessage';
import type { PlacedRow } from './placeRows';

const DayDivider = ({ label }: { label: string }) => (
  <p className="pt-4 pb-3 text-center text-xs text-muted tabular-nums">{label}</p>
);

/** A row in its place. It is drawn again only when one of these changes. */
export const TranscriptRow = memo(function TranscriptRow({
  dayLabel,
  space,
  ...message
}: PlacedRow & TranscriptMessageProps) {
  return (
    <div
      data-motion-message={message.row.id}
      data-spaced={space ?? undefined}
      className="tovrane-transcript-row"
    >
      {dayLabel && <DayDivider label={dayLabel} />}
      <TranscriptMessage {...message} />
    </div>
  );
});
