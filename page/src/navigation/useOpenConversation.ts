import { useCallback } from 'react';
import { useComposerDrafts } from '../chat/composerDrafts';
import { useCrew } from '../live/CrewContext';
import { useRoomNavigation } from './NavigationContext';

/** Shows a bot's conversation, ready for the person to write: left where it was, the focus would
 * turn their words into a search in the crew's list, or press the same button again. */
export function useOpenConversation(): (botId: string) => void {
  const { selectBot } = useRoomNavigation();
  const { focus } = useComposerDrafts();
  const { select } = useCrew();
  return useCallback(
    (botId) => {
      selectBot(botId);
      // It may be open already, and marked unread.
      select(botId);
      focus(botId);
    },
    [selectBot, focus, select],
  );
}
