import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useEffect, useState } from 'react';
import { useConversationState } from '../../chat/ConversationContext';
import { useWelcome } from './useWelcome';
import type { WelcomeChoice } from './welcomeChoice';

type Choose = typeof import('./welcomeChoice').welcomeChoice;

/**
 * What a person can answer the main assistant with. To know its words in every language costs more
 * than a conversation, so nobody else's is kept waiting for them.
 */
export function useWelcomeChoice(bot: BotWithSandbox): WelcomeChoice | null {
  const welcome = useWelcome(bot);
  const isWelcoming = welcome?.isWelcoming ?? false;
  const hasWelcome = welcome !== null;
  const [choose, setChoose] = useState<Choose>();
  useEffect(() => {
    if (!hasWelcome) return;
    void import('./welcomeChoice').then((module) => setChoose(() => module.welcomeChoice));
  }, [hasWelcome]);
  return useConversationState(({ messages }) =>
    hasWelcome && choose ? choose(isWelcoming, messages) : null,
  );
}
