import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useMemo } from 'react';
import { useConversationState } from '../chat/ConversationContext';
import { usePartRenderers } from '../messages/partRenderers';
import { useShownActivity } from './useShownActivity';
import { useWorkingPhase } from './useWorkingPhase';
import { StartingPoints } from './welcome/StartingPoints';
import { useWelcome } from './welcome/useWelcome';
import { welcomeChoice } from './welcome/welcomeChoice';
import { WelcomeReplies } from './welcome/WelcomeReplies';
import { WorkingIndicator } from './WorkingIndicator';

/** What stands below the last message: a question to the person, the bot at work, or answers. */
export function ConversationTail({ bot }: { bot: BotWithSandbox }) {
  const { Approvals } = usePartRenderers();
  const hasApprovals = useConversationState((state) => state.approvals.length > 0);
  const activity = useShownActivity(bot.id);
  const phase = useWorkingPhase(bot);

  if (hasApprovals) return <Approvals botName={bot.name} />;
  if (activity) return <WorkingIndicator bot={bot} activity={activity} phase={phase} />;
  return <WelcomeAnswers bot={bot} />;
}

function WelcomeAnswers({ bot }: { bot: BotWithSandbox }) {
  const welcome = useWelcome(bot);
  const rows = useConversationState((state) => state.messages);
  const isWelcoming = welcome?.isWelcoming ?? false;
  const choice = useMemo(() => welcomeChoice(isWelcoming, rows), [isWelcoming, rows]);
  if (!welcome || !choice) return null;
  return choice.kind === 'replies' ? (
    <WelcomeReplies replies={choice.replies} onReply={welcome.reply} />
  ) : (
    <StartingPoints onCompose={welcome.compose} />
  );
}
