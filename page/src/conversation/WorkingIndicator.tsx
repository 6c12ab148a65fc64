import { useEffect, useState } from 'react';
import { BotAvatar, type AvatarSubject } from '../avatar/BotAvatar';
import { TextShimmer } from '../kit/TextShimmer';
import type { BotActivity } from '../live/crewState';
import { useT } from '../text/translation';
import { elapsedText } from './elapsedText';

interface WorkingIndicatorProps {
  bot: AvatarSubject;
  activity: BotActivity;
  /** What the bot is doing, in words. */
  phase: string;
}

/** Stands where the bot's next message will. */
export function WorkingIndicator({ bot, activity, phase }: WorkingIndicatorProps) {
  const t = useT();
  const elapsed = elapsedText(useElapsed(activity.startedAt), t);
  return (
    <div role="status" data-working-indicator className="flex items-center gap-2.5 pt-4">
      <BotAvatar bot={bot} size="xs" status={activity.status ?? 'THINKING'} detail />
      {/* Whoever hears it would hear the clock, second by second. */}
      <span className="sr-only">{phase}</span>
      <TextShimmer aria-hidden className="text-sm text-muted">
        {t('working.for', { phase, elapsed })}
      </TextShimmer>
    </div>
  );
}

/** Milliseconds, counted by the second. */
function useElapsed(startedAt: number): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    // A window beside the one in front can be seen, too.
    const count = () => !document.hidden && setNow(Date.now());
    const timer = setInterval(count, 1000);
    return () => clearInterval(timer);
  }, []);
  return Math.max(0, now - startedAt);
}
