import type { TranscriptRowModel } from '../messages/transcriptRow';
import { createStore, useStore, useStorePart } from '../store/store';
import { useChat } from './ChatProvider';

const NOT_OPEN = createStore<{ messages: readonly TranscriptRowModel[] }>({ messages: [] });

/** What the bot's conversation shows, for views beside it; nothing while it is not open. */
export function useOpenTranscript(botId: string): readonly TranscriptRowModel[] {
  const thread = useStore(useChat().openThread);
  const state = thread?.botId === botId ? thread.state : NOT_OPEN;
  return useStorePart(state, ({ messages }) => messages);
}
