import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useT } from '../../text/translation';
import { useWelcome } from './useWelcome';
import { useWelcomeChoice } from './useWelcomeChoice';

/** What the field suggests to somebody who is being welcomed; otherwise its own words stand. */
export function useComposerPlaceholder(bot: BotWithSandbox): string | undefined {
  const t = useT();
  const welcome = useWelcome(bot);
  const choice = useWelcomeChoice(bot);
  if (!welcome) return undefined;
  if (welcome.isWelcoming) return t('app.shell.tellTovraneWhatYouD');
  return choice?.kind === 'starting-points' ? t('app.shell.describeTheTask') : undefined;
}
