import type { Message } from '@ag-ui/core';
import { createStore } from '../../store/store';
import type { ChatSession, ChatSessionSnapshot, RunAnnouncer } from '../session/chatSession';

/** A session that does what a test tells it to, and takes everything that is sent. */
export function fakeChatSession(history: Message[] = []) {
  const snapshot = createStore<ChatSessionSnapshot>({
    messages: [],
    interrupts: [],
    sessionGenerating: false,
    activeRunId: null,
    isLoading: false,
    resuming: false,
    retrying: false,
    canRetry: false,
    hasOlderMessages: false,
    codingProgress: new Map(),
  });
  const change = (changes: Partial<ChatSessionSnapshot>) =>
    snapshot.set({ ...snapshot.get(), ...changes });
  const append = (...messages: Message[]) =>
    change({ messages: [...snapshot.get().messages, ...messages] });

  const announced: string[] = [];
  let hydrated: (() => void) | undefined;

  const session: ChatSession = {
    getSnapshot: snapshot.get,
    subscribe: snapshot.subscribe,
    start: () => {},
    dispose: () => {},
    stop: () => change({ sessionGenerating: false, activeRunId: null }),
    async sendMessage(content, { messageId = content } = {}) {
      append({ id: messageId, role: 'user', content });
      change({ sessionGenerating: true, activeRunId: `run of ${content}` });
      return messageId;
    },
    retry: async () => null,
    catchUp: () => {},
    loadOlderMessages: async () => {},
    setMessages: (messages) => change({ messages }),
    appendStored: (message) => append(message),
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
    hydrate(changes: Partial<ChatSessionSnapshot> = {}) {
      change({ messages: history, ...changes });
      hydrated?.();
    },
    rest: () => change({ sessionGenerating: false, activeRunId: null }),
  };
}
