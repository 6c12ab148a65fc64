import type { Message } from '@ag-ui/core';
import { createStore } from '../../store/store';
import type { SessionFacts } from '../conversationState';
import type { ChatSession, ChatSessionSnapshot, RunAnnouncer } from '../session/chatSession';

export type FakeChanges = Partial<Omit<ChatSessionSnapshot, 'facts'> & SessionFacts>;

const AT_REST = { generating: false, activeRunId: null };

/** A session that does what a test tells it to, and takes everything that is sent. */
export function fakeChatSession(history: Message[] = []) {
  const snapshot = createStore<ChatSessionSnapshot>({
    messages: [],
    interrupts: [],
    facts: {
      isComplete: false,
      generating: false,
      activeRunId: null,
      startedAt: null,
      isPosting: false,
      isAnswering: false,
      hasOlderMessages: false,
      error: null,
      canRetry: false,
      retrying: false,
      codingProgress: new Map(),
    },
  });
  const change = ({ messages, interrupts, ...facts }: FakeChanges) => {
    const before = snapshot.get();
    snapshot.set({
      messages: messages ?? before.messages,
      interrupts: interrupts ?? before.interrupts,
      facts: { ...before.facts, ...facts },
    });
  };
  const append = (...messages: Message[]) =>
    change({ messages: [...snapshot.get().messages, ...messages] });

  const announced: string[] = [];
  let hydrated: (() => void) | undefined;

  const session: ChatSession = {
    getSnapshot: snapshot.get,
    subscribe: snapshot.subscribe,
    start: () => {},
    dispose: () => {},
    stop: () => change(AT_REST),
    async sendMessage(content, { messageId = content } = {}) {
      append({ id: messageId, role: 'user', content });
      change({ generating: true, activeRunId: `run of ${content}` });
      return messageId;
    },
    retry: async () => {},
    withdrawAnswers: () => {},
    catchUp: () => {},
    settle: () => {},
    loadOlderMessages: async () => {},
    appendStored(message) {
      if (snapshot.get().messages.every(({ id }) => id !== message.id)) append(message);
    },
  };

  return {
    session,
    change,
    announced,
    createSession({ runs, onHydrated }: { runs: RunAnnouncer; onHydrated: () => void }) {
      runs.subscribe((runId) => announced.push(runId));
      hydrated = onHydrated;
      return session;
    },
    /** The first page of the history arrives. */
    hydrate(changes: FakeChanges = {}) {
      change({ messages: history, isComplete: true, ...changes });
      hydrated?.();
    },
    rest: () => change(AT_REST),
  };
}
