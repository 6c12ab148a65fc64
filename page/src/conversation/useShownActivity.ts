import { useConversationState } from '../chat/ConversationContext';
import { useCrewState } from '../live/CrewContext';
import type { BotActivity } from '../live/crewState';

/** What the bot is at and since when, by the best clock that tells; null while it rests. */
export function useShownActivity(botId: string): BotActivity | null {
  const activity = useCrewState((crew) => crew.activityByBot.get(botId));
  const isGenerating = useConversationState((state) => state.generating);
  const runStartedAt = useConversationState((state) => state.startedAt);
  const generatingSince = useConversationState((state) => state.generatingSince);
  if (isGenerating && runStartedAt !== null) return { ...activity, startedAt: runStartedAt };
  if (activity) return activity;
  return generatingSince === null ? null : { startedAt: generatingSince };
}
