import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useMemo } from 'react';
import { useConversationState } from '../chat/ConversationContext';
import { useToolList } from '../chat/useToolList';
import { messageDeleteFailureText } from '../crew/model/messageDeleteFailureText';
import { useCrew } from '../live/CrewContext';
import { spokenTexts } from '../messages/partText';
import type { TranscriptRowModel } from '../messages/transcriptRow';
import { useCrewReport } from '../navigation/CrewReport';
import { useRoomDialogs } from '../navigation/DialogsContext';
import { useRoomNavigation } from '../navigation/NavigationContext';
import { useShowBotWork } from '../preferences/showBotWork';
import { translate } from '../text/translation';
import type { MessageSurroundings } from './messages/MessageContext';
import { usePeers } from './messages/peers';
import { useFiledTasks } from './useFiledTasks';

const EXCERPT_CHARACTERS = 120;

/** What the messages of a bot's conversation know and can do. */
export function useMessageSurroundings({
  id: botId,
  name: botName,
}: BotWithSandbox): MessageSurroundings {
  const peers = usePeers();
  const toolList = useToolList();
  const approvals = useConversationState((state) => state.approvals);
  const showWork = useShowBotWork();
  const filedTasks = useFiledTasks(botId);
  const { viewComputer, openTask, openPeerExchange } = useRoomNavigation();
  const { setDeleteRequest, setMessageWork } = useRoomDialogs();
  const { deleteMessage } = useCrew();
  const { setBotActionFailure } = useCrewReport();

  const renderContext = useMemo(
    () => ({
      tools: new Map(toolList.map((tool) => [tool.name, tool])),
      pendingToolCalls: new Set(approvals.map(({ toolCallId }) => toolCallId)),
      showWork,
      onViewComputer: viewComputer,
    }),
    [toolList, approvals, showWork, viewComputer],
  );

  return useMemo(
    () => ({
      peers,
      renderContext,
      openTask,
      filedTask: (attachmentId) => filedTasks.get(attachmentId),
      openPeer: (peerId, row) =>
        openPeerExchange(
          {
            botId: peerId,
            chainId: row.chainId ?? null,
            timestamp: row.createdAt,
            excerpt: excerptOf(row),
          },
          { botId, botName, messageId: row.id },
        ),
      act(action, message) {
        if (action === 'delete') {
          setDeleteRequest({ kind: 'message', botId, messageId: message.id });
        } else setMessageWork({ action, message });
      },
      async removeTopic(messageId) {
        setBotActionFailure(null);
        const result = await deleteMessage(botId, messageId, false);
        if (!result.ok)
          setBotActionFailure(messageDeleteFailureText(result.failure, botName, translate));
      },
    }),
    [
      peers,
      renderContext,
      openTask,
      filedTasks,
      openPeerExchange,
      botId,
      botName,
      setDeleteRequest,
      setMessageWork,
      deleteMessage,
      setBotActionFailure,
    ],
  );
}

const excerptOf = ({ parts }: TranscriptRowModel) =>
  spokenTexts(parts).join(' ').slice(0, EXCERPT_CHARACTERS);
