/*
 * Fills a conversation without messages with the bot's avatar, its name and a hint. The auto
 * margins centre it when its parent is a flex column, as in BotConversation.
 */
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { BotAvatar } from '../avatar/BotAvatar';
import { useT } from '../text/translation';

export function EmptyConversation({ bot }: { bot: BotWithSandbox }) {
  const t = useT();
  return (
    <div className="tovrane-empty-conversation m-auto grid justify-items-center gap-2 p-8 text-center">
      <BotAvatar bot={bot} size="md" />
      <h2 className="mt-2 text-lg font-semibold">
        {t('transcript.empty.title', { bot: bot.name })}
      </h2>
      <p className="text-muted">{t('transcript.empty.hint')}</p>
    </div>
  );
}
