import type { ApiClient } from '../api/ApiClient';
import type { RowAttachment } from '../messages/transcriptRow';
import { createStore } from '../store/store';
import { translate } from '../text/translation';
import type { OutboxState, QueuedMessage } from './conversationState';
import { createSpokenMessages, isFree } from './createSpokenMessages';
import { createStagedUploads, type StagedUploads } from './createStagedUploads';
import {
  loadQueuedMessages,
  moveMessage,
  newQueuedId,
  saveQueuedMessages,
  withoutAttempts,
} from './queuedMessages';
import type { ArrivedMessage } from './session/chatSession';
import type { ChatThread, SendResult } from './thread/createChatThread';
import type { WindowStorage } from './windowRecord';

/** What the sender needs of the open conversation. */
export type SendingThread = Pick<ChatThread, 'botId' | 'state' | 'send'>;

export type MessageSender = ReturnType<typeof createMessageSender>;

const NO_MESSAGES: readonly QueuedMessage[] = [];

/**
 * Everything that the person sends goes through here, whichever conversation is open. What can't go
 * out yet waits in its bot's queue, and goes out by itself as soon as that bot is open and free.
 */
export function createMessageSender(client: ApiClient, storage: WindowStorage | null) {
  const queues = createStore(loadQueuedMessages(storage));
  const interruptingId = createStore<string | null>(null);
  const files = new Map<string, StagedUploads>();
  /** Bots that a queued message is on its way to. */
  const sending = new Set<string>();
  /** Bots whose queue stays while the person is changing it. */
  const held = new Set<string>();
  let thread: SendingThread | null = null;

  /** The files of a bot's next message. */
  function filesFor(botId: string): StagedUploads {
    const staged = files.get(botId) ?? createStagedUploads(client);
    files.set(botId, staged);
    return staged;
  }

  const queuedFor = (botId: string) => queues.get().get(botId) ?? NO_MESSAGES;

  function setQueue(botId: string, queue: readonly QueuedMessage[]): void {
    queues.set(new Map(queues.get()).set(botId, queue));
    saveQueuedMessages(storage, queues.get());
    sendNext();
  }

  const withoutMessage = (botId: string, localId: string) =>
    queuedFor(botId).filter((message) => message.localId !== localId);

  /** The person has looked at the queue: what failed before may be tried again. */
  const changeQueue = (botId: string, queue: readonly QueuedMessage[]): void =>
    setQueue(botId, queue.map(withoutAttempts));

  const changeMessage = (botId: string, localId: string, changes: Partial<QueuedMessage>) =>
    queuedFor(botId).map((message) =>
      message.localId === localId ? { ...message, ...changes } : message,
    );

  async function sendQueued(
    openThread: SendingThread,
    message: QueuedMessage,
    interruptRunId?: string,
  ): Promise<SendResult> {
    const { botId } = openThread;
    sending.add(botId);
    const { text, attachmentIds, attachments, messageId } = message;
    const result = await openThread.send({
      text,
      attachmentIds,
      attachments,
      messageId,
      ...(interruptRunId !== undefined && { interruptRunId }),
    });
    sending.delete(botId);
    if (result.kind === 'sent') changeQueue(botId, withoutMessage(botId, message.localId));
    else setQueue(botId, changeMessage(botId, message.localId, { hasFailed: true }));
    return result;
  }

  /** Sends what waits for the open bot, one message each time that the bot is free. */
  function sendNext(): void {
    if (!thread) return;
    const { botId } = thread;
    // A message to a bot that waits for a decision would be refused.
    if (!isFree(thread) || spoken.isWaiting(botId)) return;
    const queue = queuedFor(botId);
    const stands = held.has(botId) || queue.some(({ hasFailed }) => hasFailed);
    if (queue[0] && !stands && !sending.has(botId)) void sendQueued(thread, queue[0]);
  }

  /** What was meant for one bot may be late: by now another one may be open. */
  const latestOf = (own: SendingThread) => (thread?.botId === own.botId ? thread : own);
  const spoken = createSpokenMessages(latestOf, sendNext);

  async function postMessageTo(
    own: SendingThread,
    text: string,
    attachmentIds: readonly string[],
  ): Promise<SendResult> {
    const { setLeaving, claimPending, attachmentsOf } = filesFor(own.botId);
    setLeaving(attachmentIds, true);
    const attachments = attachmentsOf(attachmentIds);
    const result = await latestOf(own).send({ text, attachmentIds, attachments });
    if (result.kind === 'sent') claimPending(attachmentIds);
    else setLeaving(attachmentIds, false);
    return result;
  }

  return {
    filesFor,
    queues,
    interruptingId,
    queuedFor,
    postMessageTo,
    /** To whoever is open. Gives the message's id, or null when it did not go out. */
    async postSpoken(text: string): Promise<string | null> {
      const message = { text, attachmentIds: [], attachments: [], isQuiet: true };
      const result = thread && (await spoken.send(thread, message));
      return result?.kind === 'sent' ? result.messageId : null;
    },
    async postVoiceNote(own: SendingThread, text: string, note: RowAttachment): Promise<boolean> {
      const message = { text, attachmentIds: [note.id], attachments: [note], isQuiet: true };
      const result = await spoken.send(own, message);
      return result.kind === 'sent';
    },

    queueMessage(botId: string, text: string, attachmentIds: readonly string[]): void {
      const { attachmentsOf, claimPending } = filesFor(botId);
      claimPending(attachmentIds);
      const message: QueuedMessage = {
        localId: newQueuedId(),
        text,
        attachmentIds,
        attachments: attachmentsOf(attachmentIds),
        messageId: crypto.randomUUID(),
        targetRunId: thread?.botId === botId ? thread.state.get().activeRunId : null,
      };
      changeQueue(botId, [...queuedFor(botId), message]);
    },
    editQueuedMessage(botId: string, localId: string, text: string): void {
      changeQueue(
        botId,
        changeMessage(botId, localId, { text }).filter(
          (message) => message.text.trim() || message.attachmentIds.length > 0,
        ),
      );
    },
    removeQueuedMessage: (botId: string, localId: string): void =>
      changeQueue(botId, withoutMessage(botId, localId)),
    moveQueuedMessage: (botId: string, fromIndex: number, toIndex: number): void =>
      changeQueue(botId, moveMessage(queuedFor(botId), fromIndex, toIndex)),

    /** Nothing goes out by itself until the function that it gives is called. */
    holdQueue(botId: string): () => void {
      held.add(botId);
      return () => {
        held.delete(botId);
        sendNext();
      };
    },

    async sendQueuedNow(botId: string, localId: string): Promise<void> {
      const message = queuedFor(botId).find((queued) => queued.localId === localId);
      if (!message || thread?.botId !== botId || sending.has(botId)) return;
      const { state } = thread;
      const { generating, activeRunId } = state.get();
      const interruptRunId = generating ? (message.targetRunId ?? activeRunId) : null;
      interruptingId.set(localId);
      const result = await sendQueued(thread, message, interruptRunId ?? undefined);
      interruptingId.set(null);
      if (result.kind === 'sent') return;
      const changes =
        result.kind === 'target-changed'
          ? {
              notice: translate('composer.queue.targetChanged'),
              targetRunId: result.activeRunId ?? state.get().activeRunId,
            }
          : { notice: translate('composer.queue.interruptFailed') };
      setQueue(botId, changeMessage(botId, localId, changes));
    },

    /** Takes a message that had failed out of what waits. Tells whether it stood in the queue. */
    noteArrived(botId: string, { messageId, attachmentIds }: ArrivedMessage): boolean {
      filesFor(botId).claimPending(attachmentIds);
      const others = queuedFor(botId).filter((message) => message.messageId !== messageId);
      const wasQueued = others.length < queuedFor(botId).length;
      if (wasQueued) changeQueue(botId, others);
      return wasQueued;
    },

    /** From now on messages go to this conversation, until the function that it gives is called. */
    connect(opened: SendingThread): () => void {
      thread = opened;
      const stopFollowing = opened.state.subscribe(sendNext);
      sendNext();
      return () => {
        stopFollowing();
        if (thread === opened) thread = null;
      };
    },

    /** What is prepared for one bot. */
    outboxOf: (botId: string): OutboxState => ({
      pending: filesFor(botId).uploads.get(),
      queued: queuedFor(botId),
      interruptingId: interruptingId.get(),
    }),
  };
}
