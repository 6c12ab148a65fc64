/*
 * Draws the bar above a conversation. The bot's avatar, name and role are fixed parts of it; the
 * way back to another bot, the working phase and the connection badge come and go with the state
 * that the hooks report. The bar keeps its height, and long names, roles and phases are cut off.
 */
import { Button } from '@heroui/react';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { ArrowLeft } from 'lucide-react';
import { useSessionHasEnded } from '../api/ApiClientContext';
import { BotAvatar } from '../avatar/BotAvatar';
import { ConnectionBadge } from '../live/ConnectionBadge';
import { useCrew } from '../live/CrewContext';
import { useRoomNavigation } from '../navigation/NavigationContext';
import { useT } from '../text/translation';
import { useShownActivity } from './useShownActivity';
import { useWorkingPhase } from './useWorkingPhase';
import { WorkflowControls } from './WorkflowControls';

export function ConversationHeader({ bot }: { bot: BotWithSandbox }) {
  const t = useT();
  const { connection } = useCrew();
  // After the session has ended the badge is left out, whatever the connection's state.
  const hasSessionEnded = useSessionHasEnded();
  // The way back is offered only if there is one and it leads to another bot than the one already
  // open.
  const { returnBack, returnToPrevious } = useRoomNavigation();
  const isWorking = useShownActivity(bot.id) !== null;
  // Called for an idle bot too, because hooks can't depend on a condition; its text is drawn only
  // while isWorking holds.
  const phase = useWorkingPhase(bot);
  return (
    <header className="flex h-14 shrink-0 items-center gap-3 border-b border-separator px-4">
      <BotAvatar bot={bot} size="collapsed" status={bot.status} />
      <div className="min-w-0 flex-1">
        <h1 className="truncate text-base leading-5 font-semibold">{bot.name}</h1>
        <p dir="auto" className="truncate text-sm leading-4 text-muted">
          {bot.role}
        </p>
      </div>
      {returnBack && returnBack.botId !== bot.id && (
        <Button size="sm" variant="tertiary" data-return-to-bot onPress={returnToPrevious}>
          <ArrowLeft aria-hidden className="rtl:-scale-x-100" />
          {t('transcript.returnTo', { bot: returnBack.botName })}
        </Button>
      )}
      <WorkflowControls botId={bot.id} />
      {isWorking && (
        <span className="tovrane-working-pill max-w-56 truncate rounded-full bg-accent-soft px-2.5 py-0.5 text-xs font-medium text-accent-soft-foreground @max-[560px]:hidden">
          {phase}
        </span>
      )}
      {!hasSessionEnded && <ConnectionBadge state={connection} />}
    </header>
  );
}
