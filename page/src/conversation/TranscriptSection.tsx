import { memo, useEffect, useRef, useState } from 'react';
import type { RowSection } from './createRowSections';
import { drawWhenNear, restWhenFar } from './scroll/nearSections';
import { TranscriptRow } from './TranscriptRow';

const LIKELY_ROW_PX = 96;

interface TranscriptSectionProps {
  section: RowSection;
  /** Drawn at once, wherever it is. */
  isNeeded: boolean;
  focusId: string | null;
  soughtId: string | null;
  spokenReplyId: string | null;
}

/** Some rows of a conversation. Until they come near what is seen, there is only room for them. */
export const TranscriptSection = memo(function TranscriptSection({
  section: { rows },
  isNeeded,
  focusId,
  soughtId,
  spokenReplyId,
}: TranscriptSectionProps) {
  const place = useRef<HTMLDivElement>(null);
  const [isDrawn, setDrawn] = useState(isNeeded);
  if (isNeeded && !isDrawn) setDrawn(true);
  useEffect(() => {
    const element = place.current!;
    return isDrawn ? restWhenFar(element) : drawWhenNear({ element, draw: () => setDrawn(true) });
  }, [isDrawn]);

  return (
    <div
      ref={place}
      data-transcript-section
      style={isDrawn ? undefined : { height: rows.length * LIKELY_ROW_PX }}
    >
      {isDrawn &&
        rows.map((placed) => (
          <TranscriptRow
            key={placed.row.id}
            {...placed}
            isFocused={placed.row.id === focusId}
            isSought={placed.row.id === soughtId}
            autoplayVoice={placed.row.id === spokenReplyId}
          />
        ))}
    </div>
  );
});
