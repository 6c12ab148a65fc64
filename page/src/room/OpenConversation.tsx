import type { BotWithSandbox } from '@tovrane/shared/rest';
import { ConversationProvider } from '../chat/ConversationProvider';
import { useChatEndpoint } from '../chat/useChatEndpoint';
import { ConversationPane } from '../conversation/ConversationPane';
import type { MessageAction } from '../conversation/messages/MessageContext';
import { TranscriptLoading } from '../conversation/TranscriptLoading';
import { useCrew } from '../live/CrewContext';
import { PartRenderersContext } from '../messages/partRenderers';
import { useNavigation } from '../navigation/NavigationContext';
import { useT } from '../text/translation';
import { CALL_BAR, COMPOSER, PART_RENDERERS } from './conversationPlaces';
import { hasDialog } from './places';
import { RoomNotice } from './RoomNotice';

const MESSAGE_ACTIONS: readonly MessageAction[] = hasDialog('messageWork')
  ? ['task', 'deliverable', 'delete']
  : ['delete'];

/** The selected bot's conversation, from its address to its last word. */
export function OpenConversation({ bot }: { bot: BotWithSandbox }) {
  const t = useT();
  const { credentialsRevision } = useCrew();
  const endpoint = useChatEndpoint(bot.id, undefined, credentialsRevision);
  const { focus, exchangeFocus, clearFocus } = useNavigation();

  if (!bot.thread) {
    return (
      <RoomNotice
        title={t('app.shell.thisConversationCannotBeOpened')}
        body={t('app.shell.thisBotHasNoConversation')}
      />
    );
  }
  if (endpoint.status === 'loading') return <TranscriptLoading />;
  if (endpoint.status === 'failed') {
    return <RoomNotice title={t('app.shell.notConfigured')} body={endpoint.message} />;
  }
  return (
    <ConversationProvider
      botId={bot.id}
      threadId={bot.thread.id}
      endpoint={endpoint.endpoint}
      focusMessageId={focus?.botId === bot.id ? focus.messageId : null}
      focusExchange={exchangeFocus?.botId === bot.id ? exchangeFocus : null}
      onFocusUnreachable={clearFocus}
    >
      <PartRenderersContext value={PART_RENDERERS}>
        <ConversationPane
          bot={bot}
          messageActions={MESSAGE_ACTIONS}
          Composer={COMPOSER}
          CallBar={CALL_BAR}
        />
      </PartRenderersContext>
    </ConversationProvider>
  );
}
