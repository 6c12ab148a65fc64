import type { Message } from '@ag-ui/core';
import type { CodingTaskProgress } from '../../messages/codingTaskProgress';
import { DEFAULT_MESSAGE_METADATA } from '../../messages/messageMetadata';
import type { RowAttachment } from '../../messages/transcriptRow';
import { createStore } from '../../store/store';
import { translate } from '../../text/translation';
import type { ChatEndpoint } from '../chatEndpoint';
import type { ChatFailure } from '../conversationState';
import { ChatError, ChatHttpError, TargetRunChangedError } from './chatErrors';
import { chatFailure, NON_RETRYABLE_CHAT_CODES, runErrorFailure } from './chatFailure';
import type {
  ChatSession,
  ChatSessionSnapshot,
  RunAnnouncer,
  SendMessageOptions,
} from './chatSession';
import { createChatWire, type RunPost } from './chatWire';
import { createInterruptAnswers, type RunAnswers } from './createInterruptAnswers';
import { createRunQueue, type WaitingRun } from './createRunQueue';
import { createSessionMessages } from './createSessionMessages';
import { openHistory, runOf } from './openHistory';
import { parseCodeTaskProgress } from './parseCodeTaskProgress';

/** Words arrive one by one; one drawing of them a frame is enough. */
const FRAME_MS = 16;

const EMPTY_CODING_PROGRESS: ReadonlyMap<string, CodingTaskProgress> = new Map();

interface ChatSessionOptions {
  endpoint: ChatEndpoint;
  threadId: string;
  runs: RunAnnouncer;
  /** The first page of the history has arrived, or failed to. */
  onHydrated?(): void;
  fetchFn?: typeof fetch;
}

/** One thread with a bot, as the chat endpoint has it and as its runs change it. */
export function createChatSession(options: ChatSessionOptions): ChatSession {
  const { endpoint, threadId, runs, onHydrated, fetchFn = fetch } = options;
  const wire = createChatWire(endpoint, threadId, fetchFn);
  const queue = createRunQueue({
    read,
    onStart: changed,
    onEnd() {
      messages.join();
      changed();
    },
  });
  const messages = createSessionMessages(() => queue.current !== null);

  let lifetime = new AbortController();
  let unfollow: (() => void) | undefined;
  let loading: Promise<void> = Promise.resolve();
  /** The newest messages are here, if perhaps from an earlier time. */
  let hasHistory = false;
  let cursor: string | null = null;
  let posts = 0;
  let retrying = false;
  let error: ChatFailure | undefined;
  let failedMessage: { text: string; options: SendMessageOptions } | null = null;

  const answers = createInterruptAnswers({
    isSending: () => resuming,
    send: (given) => void resumeRun(given),
  });
  let resuming = false;
  let resumeFailed = false;
  let failedAnswers: RunAnswers | null = null;

  const runStarts = new Map<string, number>();
  const codingProgress = new Map<string, CodingTaskProgress>();

  const snapshot = createStore(takeSnapshot());
  let notice: ReturnType<typeof setTimeout> | undefined;

  function takeSnapshot(): ChatSessionSnapshot {
    const { current, activeRunId } = queue;
    return {
      messages: messages.all(),
      interrupts: answers.list(resumeFailed ? 'error' : 'pending'),
      sessionGenerating: activeRunId !== null,
      activeRunId,
      startedAt: current ? runStarts.get(current.runId) : undefined,
      isLoading: posts > 0,
      resuming,
      retrying,
      canRetry:
        error !== undefined &&
        (failedMessage !== null || failedAnswers !== null || isRetryable(error)),
      hasOlderMessages: cursor !== null,
      codingProgress: codingProgress.size > 0 ? new Map(codingProgress) : EMPTY_CODING_PROGRESS,
      error,
    };
  }

  function changed() {
    clearTimeout(notice);
    notice = undefined;
    snapshot.set(takeSnapshot());
  }

  function changedSoon() {
    notice ??= setTimeout(changed, FRAME_MS);
  }

  // The history

  function load(): Promise<void> {
    const { signal } = lifetime;
    const settled = readFirstPage(signal)
      .catch(() => {
        if (!signal.aborted)
          error = chatFailure('HISTORY_FAILED', 'chat.chatFailure.historyFailed');
      })
      .then(() => {
        if (signal.aborted) return;
        changed();
        onHydrated?.();
        queue.open();
      });
    loading = settled;
    return settled;
  }

  function reload(): Promise<void> {
    error = undefined;
    // What is read at the moment would write over the new page; it is read again after it.
    queue.close();
    changed();
    return load();
  }

  async function readFirstPage(signal: AbortSignal) {
    const page = await wire.history(null, signal);
    if (signal.aborted) return;
    const { activeRun } = page;
    const history = openHistory(page);
    // A run that was announced while the page was on its way may be over, and all of it in the page.
    queue.drop(
      (runId) =>
        runId !== history.runToRead && history.messages.some((message) => runOf(message) === runId),
    );
    if (!messages.replace(history.messages)) cursor = page.cursor;
    hasHistory = true;
    answers.pause(history.paused);
    if (activeRun?.startedAt !== undefined) runStarts.set(activeRun.runId, activeRun.startedAt);
    if (history.runToRead !== null) queue.follow(history.runToRead);
  }

  async function loadOlderMessages() {
    if (cursor === null) return;
    const { signal } = lifetime;
    const before = cursor;
    const page = await wire.history(before, signal);
    if (signal.aborted || cursor !== before) return;
    messages.prepend(page.messages);
    cursor = page.cursor;
    changed();
  }

  // The runs

  async function read(run: WaitingRun) {
    const { runId, response, resume, controller } = run;
    const { signal } = controller;
    let hasEnded = false;
    // The orchestrator took a message, so whatever waited for an answer is settled.
    if (response && !resume) answers.pause(null);
    try {
      const { readRun } = await import('./readRun');
      await readRun(
        {
          threadId,
          runId,
          response,
          resume,
          signal,
          messages: messages.recent,
          interrupts: answers.pending,
          rejoin: (offset) => wire.rejoin(runId, offset, signal),
        },
        {
          onMessagesChanged(now) {
            messages.update(now.messages);
            changedSoon();
          },
          onRunStartedEvent({ event: { timestamp } }) {
            if (timestamp === undefined) return;
            runStarts.set(runId, Math.min(timestamp, runStarts.get(runId) ?? timestamp));
            changed();
          },
          onCustomEvent({ event: { name, value } }) {
            const progress = parseCodeTaskProgress(name, value);
            if (!progress) return;
            codingProgress.set(progress.toolCallId, progress);
            changedSoon();
          },
          onRunFinishedEvent(end) {
            hasEnded = true;
            answers.pause(end.outcome === 'interrupt' ? { runId, pending: end.interrupts } : null);
          },
          onRunErrorEvent({ event }) {
            hasEnded = true;
            error = runErrorFailure(event) ?? error;
          },
        },
      );
    } catch {
      if (hasEnded || signal.aborted) return;
      error = chatFailure('RUN_DISCONNECTED', 'chat.chatFailure.runDisconnected');
      // So that a retry reads it again, if it still goes on.
      queue.forget(runId);
    }
  }

  async function post(run: RunPost, isQuiet = false) {
    const { signal } = lifetime;
    const runId = crypto.randomUUID();
    const controller = new AbortController();
    queue.claim(runId);
    posts += 1;
    // Without the history, the conversation looks empty: the person has to know why.
    if (!isQuiet && hasHistory) error = undefined;
    changed();
    try {
      const response = await wire.post(runId, run, controller.signal);
      if (run.message) messages.accept(run.message.id);
      // Who looks at another conversation by now still wants their message to arrive.
      if (signal.aborted) controller.abort();
      else if (response) queue.add({ runId, response, resume: run.resume, controller });
      else queue.release(runId);
    } catch (cause) {
      queue.release(runId);
      const isExpected = isQuiet && isTargetChanged(cause);
      if (cause instanceof ChatHttpError && !isExpected && !signal.aborted) error = cause.failure;
      throw cause;
    } finally {
      posts -= 1;
      changed();
    }
  }

  // What the person does

  async function sendMessage(text: string, options: SendMessageOptions = {}) {
    await loading;
    if (!hasHistory && !lifetime.signal.aborted) await reload();
    if (lifetime.signal.aborted) throw new ChatError('The conversation was closed.');
    const { messageId = crypto.randomUUID(), attachments = [], body, quietConflict } = options;
    const message: Message = { id: messageId, role: 'user', content: text };
    messages.send(attachments.length > 0 ? withAttachments(message, attachments) : message);
    changed();
    try {
      await post({ message, forwardedProps: body }, quietConflict);
      failedMessage = null;
      return messageId;
    } catch (cause) {
      messages.withdraw(messageId);
      failedMessage = canTryAgain(cause) ? { text, options: { ...options, messageId } } : null;
      changed();
      if (cause instanceof ChatHttpError && isTargetChanged(cause)) {
        throw new TargetRunChangedError(cause.failure.message, cause.activeRunId);
      }
      throw cause;
    }
  }

  async function resumeRun(held: RunAnswers) {
    failedAnswers = null;
    resuming = true;
    resumeFailed = false;
    changed();
    try {
      await post(held);
    } catch (cause) {
      resumeFailed = true;
      answers.forget();
      failedAnswers = canTryAgain(cause) ? held : null;
    }
    resuming = false;
    changed();
  }

  async function retry() {
    if (retrying || posts > 0 || resuming || lifetime.signal.aborted || !error) return null;
    retrying = true;
    changed();
    try {
      return await tryAgain(error);
    } catch {
      return null;
    } finally {
      retrying = false;
      changed();
    }
  }

  async function tryAgain(failure: ChatFailure): Promise<readonly string[] | null> {
    if (failedMessage) {
      const { text, options } = failedMessage;
      failedMessage = null;
      await sendMessage(text, options);
      return options.body?.attachmentIds ?? [];
    }
    if (failedAnswers) {
      await resumeRun(failedAnswers);
    } else if (isAboutReading(failure)) {
      await reload();
    } else if (isRetryable(failure)) {
      await sendMessage(translate('chat.retryPrompt'));
    }
    return null;
  }

  return {
    getSnapshot: snapshot.get,
    subscribe: snapshot.subscribe,
    start() {
      if (lifetime.signal.aborted) lifetime = new AbortController();
      unfollow = runs.subscribe(queue.follow);
      void load();
    },
    dispose() {
      unfollow?.();
      lifetime.abort();
      queue.clear();
      messages.forgetWaiting();
      clearTimeout(notice);
      notice = undefined;
      runStarts.clear();
      codingProgress.clear();
    },
    stop: () => queue.current?.controller.abort(),
    sendMessage,
    retry,
    catchUp() {
      const isAtRest = posts === 0 && !retrying && queue.current === null;
      if (lifetime.signal.aborted || !isAtRest || (error && !isAboutReading(error))) return;
      void reload();
    },
    loadOlderMessages,
    setMessages(list) {
      messages.replace(list);
      changed();
    },
    appendStored(message) {
      messages.store(message);
      changed();
    },
  };
}

const isAboutReading = ({ code }: ChatFailure) =>
  code === 'HISTORY_FAILED' || code === 'RUN_DISCONNECTED';

const isRetryable = ({ code }: ChatFailure) => !NON_RETRYABLE_CHAT_CODES.has(code);

const canTryAgain = (cause: unknown) =>
  !(cause instanceof ChatHttpError) || isRetryable(cause.failure);

const isTargetChanged = (cause: unknown) =>
  cause instanceof ChatHttpError && cause.failure.code === 'TARGET_RUN_CHANGED';

/** The files show at once; what is posted only names them. */
const withAttachments = (message: Message, attachments: readonly RowAttachment[]): Message => ({
  ...message,
  metadata: {
    tanstack: { createdAt: Date.now() },
    tovrane: { ...DEFAULT_MESSAGE_METADATA, author: 'USER', attachments },
  },
});
