import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useContext, useMemo, type ReactNode } from 'react';
import { ConversationContext } from '../../chat/ConversationContext';
import { useExperience } from '../../navigation/ExperienceContext';
import { WELCOME_SEEN } from './useWelcome';

/** Whoever writes something of their own instead of taking an answer has been welcomed too. */
export function WelcomedSending({ bot, children }: { bot: BotWithSandbox; children: ReactNode }) {
  const open = useContext(ConversationContext);
  const experience = useExperience();
  const isWelcoming =
    bot.kind === 'MAIN' && experience?.assistant?.onboarding.welcomeSeen === false;
  const progress = experience?.progress;

  const welcomed = useMemo(() => {
    if (!open || !progress || !isWelcoming) return open;
    const { postMessage } = open.conversation;
    return {
      ...open,
      conversation: {
        ...open.conversation,
        async postMessage(...message: Parameters<typeof postMessage>) {
          await progress(WELCOME_SEEN).catch(() => {});
          return postMessage(...message);
        },
      },
    };
  }, [open, progress, isWelcoming]);
  return <ConversationContext value={welcomed}>{children}</ConversationContext>;
}
