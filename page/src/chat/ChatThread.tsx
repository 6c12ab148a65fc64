import { useEffect, useEffectEvent, useMemo, useReducer, useRef, type ReactNode } from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { useSeen } from '../kit/Kept';
import { useCrew } from '../live/CrewContext';
import type { PeerExchangeFocus } from '../messages/transcriptRow';
import type { Store } from '../store/store';
import type { ChatEndpoint } from './chatEndpoint';
import { useChat } from './ChatProvider';
import { useComposerDrafts, type ComposerDrafts } from './composerDrafts';
import { ConversationContext } from './ConversationContext';
import type { Conversation, ConversationState } from './conversationState';
import type { MessageSender } from './createMessageSender';
import { noteArrival, noteArrivals } from './noteArrivals';
import { createChatSession } from './session/createChatSession';
import { createChatThread, type LiveThread } from './thread/createChatThread';
import { findWindowStorage } from '../store/windowRecord';

interface OpenedConversation {
  botId: string;
  threadId: string;
  endpoint: ChatEndpoint;
  /** What to bring into view; it is looked for in the older history too. */
  focusMessageId: string | null;
  /** Counts while there is no message. */
  focusExchange: PeerExchangeFocus | null;
  onFocusUnreachable: () => void;
  children: ReactNode;
}

/** Opens the conversation with a bot for the views inside it. */
export function ChatThread(conversation: OpenedConversation) {
  const [opening, reopen] = useReducer((count: number) => count + 1, 0);
  const key = `${conversation.threadId} ${opening}`;
  return <OpenThread {...conversation} key={key} reopen={reopen} />;
}

function OpenThread({
  botId,
  threadId,
  endpoint,
  focusMessageId,
  focusExchange,
  onFocusUnreachable,
  reopen,
  children,
}: OpenedConversation & { reopen: () => void }) {
  const client = useApiClient();
  const { sender, previewCache, openThread } = useChat();
  const drafts = useComposerDrafts();
  const { onBotFrames, cancel, connection, askAgain } = useCrew();
  const thread = useMemo(
    () =>
      createChatThread({
        botId,
        place: { endpoint, threadId },
        previewCache,
        createSession: (options) =>
          createChatSession({
            endpoint,
            threadId,
            storage: findWindowStorage(),
            fetchFn: client.fetch,
            askAgain,
            ...options,
          }),
        onFrames: onBotFrames,
        cancel,
      }),
    [client, botId, threadId, endpoint, previewCache, onBotFrames, cancel, askAgain],
  );
  const giveUpFocus = useEffectEvent(onFocusUnreachable);
  useEffect(
    () =>
      thread.open({
        onStale: reopen,
        onFocusUnreachable: () => giveUpFocus(),
        onArrived: (message) => noteArrival(botId, message, sender, drafts),
      }),
    [thread, reopen, sender, drafts, botId],
  );
  useEffect(() => sender.connect(thread), [sender, thread]);
  useEffect(
    () => thread.state.subscribe(() => noteArrivals(botId, thread.state.get(), sender, drafts)),
    [thread, botId, sender, drafts],
  );
  const isConnected = connection.status === 'connected';
  const wasConnected = useRef(false);
  useEffect(() => {
    if (!isConnected) return;
    // What was opened without a connection could not load, or knows nothing of what came since.
    const { isComplete, error } = thread.state.get();
    if (wasConnected.current || isComplete || error) thread.catchUp();
    wasConnected.current = true;
  }, [isConnected, thread]);
  useSeen({
    left: () => thread.setSeen(false),
    returned() {
      thread.setSeen(true);
      // The connection may have been gone meanwhile.
      if (isConnected) thread.catchUp();
    },
  });
  useEffect(() => {
    openThread.set(thread);
    return () => openThread.set(null);
  }, [openThread, thread]);
  useEffect(
    () => thread.lookFor({ messageId: focusMessageId, exchange: focusExchange }),
    [thread, focusMessageId, focusExchange],
  );

  const open = useMemo(
    () => ({
      state: conversationState(thread, sender),
      conversation: conversationOperations(thread, sender, drafts, reopen),
    }),
    [thread, sender, drafts, reopen],
  );
  return <ConversationContext value={open}>{children}</ConversationContext>;
}

function conversationState(thread: LiveThread, sender: MessageSender): Store<ConversationState> {
  const { uploads } = sender.filesFor(thread.botId);
  const sources = [thread.state, uploads, sender.queues, sender.interruptingId];
  return {
    get: () => ({ ...thread.state.get(), ...sender.outboxOf(thread.botId) }),
    subscribe(listener) {
      const stops = sources.map((source) => source.subscribe(listener));
      return () => {
        for (const stop of stops) stop();
      };
    },
  };
}

function conversationOperations(
  thread: LiveThread,
  sender: MessageSender,
  drafts: ComposerDrafts,
  reopen: () => void,
): Conversation {
  const { botId } = thread;
  const files = sender.filesFor(botId);
  /** A retry would send what the person has changed or thrown away. */
  const withdrawMessage = () => thread.withdraw('message');
  return {
    botId,
    loadOlder: thread.loadOlder,
    reopen,
    stop: thread.stop,
    respondToApproval: thread.respondToApproval,
    withdrawAnswers: () => thread.withdraw('answers'),
    appendStoredRow: thread.appendStoredRow,
    postMessage: (...written) => sender.postWritten(thread, ...written),
    keepPlace: (length) => sender.keepPlace(thread, length),
    stageFiles: files.stageFiles,
    removePending(localId) {
      drafts.removeFile(botId, localId);
      files.removePending(localId);
    },
    retryPending: files.retryPending,
    retry: () => void thread.retry(),
    queueMessage: (...written) => sender.queueWritten(botId, ...written),
    holdQueue: () => sender.holdQueue(botId),
    editQueuedMessage(...edit) {
      withdrawMessage();
      sender.editQueuedMessage(botId, ...edit);
    },
    removeQueuedMessage(localId) {
      withdrawMessage();
      sender.removeQueuedMessage(botId, localId);
    },
    moveQueuedMessage: (...move) => sender.moveQueuedMessage(botId, ...move),
    sendQueuedNow: (localId) => void sender.sendQueuedNow(botId, localId),
  };
}
