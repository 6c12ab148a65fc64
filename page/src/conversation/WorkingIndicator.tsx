import { useEffect, useState } from 'react';
import { BotAvatar, type AvatarSubject } from '../avatar/BotAvatar';
import { onEachBeat } from '../kit/onEachBeat';
import { TextShimmer } from '../kit/TextShimmer';
import type { BotActivity } from '../live/crewState';
import { useT } from '../text/translation';
import { elapsedText } from './elapsedText';

/** Beside the window in front one is seen, too, but a drawing each second would cost too much. */
const BESIDE_SECONDS = 5;

interface WorkingIndicatorProps {
  bot: AvatarSubject;
  activity: BotActivity;
  /** What the bot is doing, in words. */
  phase: string;
}

/** Stands where the bot's next message will. */
export function WorkingIndicator({ bot, activity, phase }: WorkingIndicatorProps) {
  return (
    <div role="status" data-working-indicator className="flex items-center gap-2.5 pt-4">
      <BotAvatar bot={bot} size="xs" status={activity.status ?? 'THINKING'} detail />
      {/* Whoever hears it would hear the clock, second by second. */}
      <span className="sr-only">{phase}</span>
      <TextShimmer aria-hidden className="text-sm text-muted">
        <PhaseAndClock phase={phase} startedAt={activity.startedAt} />
      </TextShimmer>
    </div>
  );
}

/** By itself, so that nothing else is drawn again with every second. */
function PhaseAndClock({ phase, startedAt }: { phase: string; startedAt: number }) {
  const t = useT();
  return t('working.for', { phase, elapsed: elapsedText(useElapsed(startedAt), t) });
}

/** Milliseconds, counted by the second. */
function useElapsed(startedAt: number): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const secondsUntil = (time: number) => Math.floor((time - startedAt) / 1000);
    let shown = Date.now();
    return onEachBeat(() => {
      const time = Date.now();
      const passed = Math.abs(secondsUntil(time) - secondsUntil(shown));
      if (document.hidden || passed < (document.hasFocus() ? 1 : BESIDE_SECONDS)) return;
      shown = time;
      setNow(time);
    });
  }, [startedAt]);
  return Math.max(0, now - startedAt);
}
