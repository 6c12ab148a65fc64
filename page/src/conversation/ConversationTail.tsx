/*
 * Chooses the one thing that stands at the end of the transcript. Open approvals come before the
 * bot's activity, and activity before the welcome answers, so no two of them show together.
 */
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useConversationState } from '../chat/ConversationContext';
import { lazyView } from '../kit/lazyView';
import { usePartRenderers } from '../messages/partRenderers';
import { useShownActivity } from './useShownActivity';
import { useWorkingPhase } from './useWorkingPhase';
import { StartingPoints } from './welcome/StartingPoints';
import { useWelcome } from './welcome/useWelcome';
import { useWelcomeChoice } from './welcome/useWelcomeChoice';
import { WorkingIndicator } from './WorkingIndicator';

/**
 * The dynamic import lets a bundler keep the replies in a chunk of their own, while StartingPoints
 * is imported outright.
 */
const WelcomeReplies = lazyView(
  async () => (await import('./welcome/WelcomeReplies')).WelcomeReplies,
);

/** What stands below the last message: a question to the person, the bot at work, or answers. */
export function ConversationTail({ bot }: { bot: BotWithSandbox }) {
  const { Approvals } = usePartRenderers();
  const hasApprovals = useConversationState((state) => state.approvals.length > 0);
  // Both hooks stand above the first return, as React needs the same hooks in the same order on
  // each render.
  const activity = useShownActivity(bot.id);
  const phase = useWorkingPhase(bot);

  if (hasApprovals) return <Approvals botName={bot.name} />;
  if (activity) return <WorkingIndicator bot={bot} activity={activity} phase={phase} />;
  return <WelcomeAnswers bot={bot} />;
}

function WelcomeAnswers({ bot }: { bot: BotWithSandbox }) {
  const welcome = useWelcome(bot);
  const choice = useWelcomeChoice(bot);
  // Either one can be missing, and then nothing stands below the last message.
  if (!welcome || !choice) return null;
  return choice.kind === 'replies' ? (
    <WelcomeReplies replies={choice.replies} onReply={welcome.reply} />
  ) : (
    <StartingPoints onCompose={welcome.compose} />
  );
}
