/*
 * Stacks the bot's header above the placeholder for an empty conversation, in a labelled section
 * that takes the height left over and may shrink below its content.
 */
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useT } from '../text/translation';
import { ConversationHeader } from './ConversationHeader';
import { EmptyConversation } from './EmptyConversation';

/** The selected bot's conversation. */
export function BotConversation({ bot }: { bot: BotWithSandbox }) {
  const t = useT();
  return (
    <section aria-label={t('transcript.label')} className="flex min-h-0 flex-1 flex-col">
      <ConversationHeader bot={bot} />
      <EmptyConversation bot={bot} />
    </section>
  );
}
