import { createContext, useContext } from 'react';
import { useStorePart, type Store } from '../store/store';
import type { Conversation, ConversationState } from './conversationState';

/** Filled by the provider of the open conversation; a gallery can fill it with states of its own. */
export const ConversationContext = createContext<{
  state: Store<ConversationState>;
  conversation: Conversation;
} | null>(null);

function useConversationContext() {
  const open = useContext(ConversationContext);
  if (!open) throw new Error('No conversation is open here.');
  return open;
}

/** What can be done with the open conversation. */
export const useConversation = (): Conversation => useConversationContext().conversation;

/**
 * A part of the open conversation's state; the view is drawn again only when that part changes.
 * `select` gives something that stands in the state, never an object of its own making.
 */
export const useConversationState = <Part>(select: (state: ConversationState) => Part): Part =>
  useStorePart(useConversationContext().state, select);
