import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useConversationState } from '../../chat/ConversationContext';
import { useT } from '../../text/translation';
import { useWelcome } from './useWelcome';
import { welcomeChoice } from './welcomeChoice';

/** What the field suggests to somebody who is being welcomed; otherwise its own words stand. */
export function useComposerPlaceholder(bot: BotWithSandbox): string | undefined {
  const t = useT();
  const welcome = useWelcome(bot);
  const offersStartingPoints = useConversationState(
    ({ messages }) => welcomeChoice(false, messages)?.kind === 'starting-points',
  );
  if (!welcome) return undefined;
  if (welcome.isWelcoming) return t('app.shell.tellTovraneWhatYouD');
  return offersStartingPoints ? t('app.shell.describeTheTask') : undefined;
}
