import { useCallback } from 'react';
import { useComposerDrafts } from '../chat/composerDrafts';
import { useCrew } from '../live/CrewContext';
import { useRoomNavigation } from './NavigationContext';

/** Shows a bot's conversation, ready for the person to write: left where it was, the focus would
 * turn their words into a search in the crew's list, or press the same button again. */
export function useOpenConversation(): (botId: string, messageId?: string | null) => void {
  const { selectBot, openConversation } = useRoomNavigation();
  const { focus } = useComposerDrafts();
  const { select } = useCrew();
  return useCallback(
    (botId, messageId = null) => {
      if (messageId === null) selectBot(botId);
      else openConversation(botId, messageId);
      // It may be open already, and marked unread.
      select(botId);
      focus(botId);
    },
    [selectBot, openConversation, focus, select],
  );
}
