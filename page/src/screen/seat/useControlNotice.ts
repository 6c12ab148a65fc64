import type { ScreenControlStatePayload } from '@tovrane/shared/seat-control';
import { useEffect, useState } from 'react';
import type { MessageKey } from '../../text/messages';
import { seatControlView, type SeatControlView } from './seatControlView';

const NOTICE_SHOWN_MS = 5000;

type ControlNotice = 'driving' | 'returned' | 'takeFirst';

export const CONTROL_NOTICE_TEXTS: Record<ControlNotice, MessageKey> = {
  driving: 'screen.screenCard.youAreInControlBot',
  returned: 'screen.screenCard.theBotHasControlAgain',
  takeFirst: 'screen.screenCard.clickTakeControlAboveTo',
};

/** What to say when the seat has changed hands. */
function noticeOfChange(
  before: SeatControlView['kind'],
  state: ScreenControlStatePayload | undefined,
): ControlNotice | null {
  if (!state) return null; // nobody knows, as long as there is no connection
  const { kind } = seatControlView(state);
  if (kind === 'driving') return 'driving';
  const hadIt = before === 'driving' || before === 'taking';
  return kind === 'available' && hadIt ? 'returned' : null;
}

/** One notice at a time about who controls the computer, for a few seconds. */
export function useControlNotice(
  botId: string,
  state: ScreenControlStatePayload | undefined,
  isExpanded: boolean,
) {
  // A new object for each notice, so that the same one again is shown for its whole time.
  const [shown, setShown] = useState<{ notice: ControlNotice } | null>(null);
  const { kind } = seatControlView(state);
  const isKnown = state !== undefined;
  const [before, setBefore] = useState({ botId, kind, isKnown, isExpanded });
  const isOther = before.botId !== botId || before.isExpanded !== isExpanded;
  if (isOther || before.kind !== kind || before.isKnown !== isKnown) {
    setBefore({ botId, kind, isKnown, isExpanded });
    const notice = isOther || !isExpanded ? null : noticeOfChange(before.kind, state);
    setShown(notice && { notice });
  }

  useEffect(() => {
    if (!shown) return undefined;
    const timer = setTimeout(() => setShown(null), NOTICE_SHOWN_MS);
    return () => clearTimeout(timer);
  }, [shown]);

  return {
    notice: shown?.notice ?? null,
    clearNotice: () => setShown(null),
    hintToTakeControl: () => setShown({ notice: 'takeFirst' }),
  };
}
