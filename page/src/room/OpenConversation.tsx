import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useEffect } from 'react';
import { ChatThread } from '../chat/ChatThread';
import { useChatEndpoint } from '../chat/useChatEndpoint';
import { TranscriptView } from '../conversation/TranscriptView';
import { TranscriptLoading } from '../conversation/TranscriptLoading';
import { AttachmentList } from '../files/AttachmentList';
import { FaultBoundary } from '../kit/FaultBoundary';
import { lazyView } from '../kit/lazyView';
import { bringBack } from '../kit/wayBack';
import { useCrew } from '../live/CrewContext';
import { PartRenderersContext, type PartRenderers } from '../messages/partRenderers';
import { useRoomNavigation } from '../navigation/NavigationContext';
import { useT } from '../text/translation';
import { isPartAlwaysShown, ToolActivityPart } from '../tools/ToolActivity';
import { UnclaimedResult } from '../tools/UnclaimedResult';
import { VisualCard } from '../visuals/VisualCard';
import { CallBar } from '../voice/CallBar';
import { PendingVoiceNotes } from '../voice/notes/PendingVoiceNotes';
import { VoiceNotePlayer } from '../voice/notes/VoiceNotePlayer';
import { CrewPlaceholder } from './CrewPlaceholder';
import { RoomNotice } from './RoomNotice';
import { SpeakingComposer } from './SpeakingComposer';

/** What draws the parts of a conversation that are not text. */
const PART_RENDERERS: PartRenderers = {
  Attachments: AttachmentList,
  ToolActivityPart,
  UnclaimedResult,
  Visual: VisualCard,
  isPartAlwaysShown,
  Approvals: lazyView(
    async () => (await import('../tools/approval/ApprovalPrompts')).ApprovalPrompts,
  ),
  VoiceNote: VoiceNotePlayer,
  PendingVoiceNotes,
};

/** The selected bot's conversation, from its address to its last word; without a bot, why there is none. */
export function OpenConversation({ bot }: { bot: BotWithSandbox | undefined }) {
  const t = useT();
  const { credentialsRevision } = useCrew();
  const endpoint = useChatEndpoint(bot?.id, undefined, credentialsRevision);
  const { focus, exchangeFocus, clearFocus } = useRoomNavigation();
  useEffect(() => {
    // What led to the message may have gone with another conversation.
    if (focus ?? exchangeFocus) bringBack({});
  }, [focus, exchangeFocus]);

  if (!bot) return <CrewPlaceholder />;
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
    <FaultBoundary key={bot.thread.id}>
      <ChatThread
        botId={bot.id}
        threadId={bot.thread.id}
        endpoint={endpoint.endpoint}
        focusMessageId={focus?.botId === bot.id ? focus.messageId : null}
        focusExchange={exchangeFocus?.botId === bot.id ? exchangeFocus : null}
        onFocusUnreachable={clearFocus}
      >
        <PartRenderersContext value={PART_RENDERERS}>
          <TranscriptView bot={bot} Composer={SpeakingComposer} CallBar={CallBar} />
        </PartRenderersContext>
      </ChatThread>
    </FaultBoundary>
  );
}
