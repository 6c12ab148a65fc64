import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useContext, useMemo, type ReactNode } from 'react';
import { ConversationContext } from '../../chat/ConversationContext';
import { useExperience } from '../../account/ExperienceContext';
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
    // What is written shows at once, and doesn't wait for this to be noted.
    const afterWelcome =
      <Message extends unknown[], Sent>(send: (...message: Message) => Sent) =>
      (...message: Message): Sent => {
        void progress(WELCOME_SEEN).catch(() => {});
        return send(...message);
      };
    const { conversation } = open;
    return {
      ...open,
      conversation: {
        ...conversation,
        postMessage: afterWelcome(conversation.postMessage),
        queueMessage: afterWelcome(conversation.queueMessage),
      },
    };
  }, [open, progress, isWelcoming]);
  return <ConversationContext value={welcomed}>{children}</ConversationContext>;
}
