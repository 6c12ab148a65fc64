import { memo, startTransition, useEffect, useRef, useState } from 'react';
import type { RowSection } from './createRowSections';
import { watchSection } from './scroll/nearSections';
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

/** Some rows of a conversation. Far from what is seen, nothing is left of them but their room. */
export const TranscriptSection = memo(function TranscriptSection({
  section: { rows },
  isNeeded,
  focusId,
  soughtId,
  spokenReplyId,
}: TranscriptSectionProps) {
  const element = useRef<HTMLDivElement>(null);
  const [isNear, setNear] = useState(isNeeded);
  const [height, setHeight] = useState<number | null>(null);
  if (isNeeded && !isNear) setNear(true);

  /** What somebody has opened or typed in a message stays as they left it. */
  const isTouched = useRef(false);
  const touch = () => {
    isTouched.current = true;
  };

  useEffect(() => {
    // Known at once: the page may be scrolled back before the change is drawn.
    let isWanted = false;
    return watchSection({
      element: element.current!,
      isDrawn: () => isWanted,
      draw() {
        isWanted = true;
        setNear(true);
      },
      putAway(measured) {
        if (isTouched.current || !isWanted) return;
        isWanted = false;
        startTransition(() => {
          setHeight(measured);
          setNear(false);
        });
      },
    });
  }, []);

  return (
    <div
      ref={element}
      data-transcript-section
      style={isNear ? undefined : { height: height ?? rows.length * LIKELY_ROW_PX }}
      onPointerDownCapture={touch}
      onKeyDownCapture={touch}
    >
      {isNear &&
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
