import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useContext, useMemo, type ReactNode } from 'react';
import { useExperience } from '../account/ExperienceContext';
import { ConversationContext } from '../chat/ConversationContext';
import { WELCOME_SEEN } from './welcome/useWelcome';

interface OwnSendingProps {
  bot: BotWithSandbox;
  /** Brings the end into view, where the message will stand. */
  showEnd(): void;
  children: ReactNode;
}

/** Around where the person writes. */
export function OwnSending({ bot, showEnd, children }: OwnSendingProps) {
  const open = useContext(ConversationContext);
  const experience = useExperience();
  const isWelcoming =
    bot.kind === 'MAIN' && experience?.assistant?.onboarding.welcomeSeen === false;
  const progress = isWelcoming ? experience?.progress : undefined;

  const own = useMemo(() => {
    if (!open) return open;
    const { postMessage, queueMessage, takePlace } = open.conversation;
    // Whoever writes or says something of their own instead of taking an answer has been welcomed
    // too. It shows at once, and doesn't wait for this to be noted.
    const endWelcome = () => void progress?.(WELCOME_SEEN).catch(() => {});
    const after =
      <Message extends unknown[], Sent>(
        send: (...message: Message) => Sent,
        ...first: readonly (() => void)[]
      ) =>
      (...message: Message): Sent => {
        for (const step of first) step();
        return send(...message);
      };
    return {
      ...open,
      conversation: {
        ...open.conversation,
        postMessage: after(postMessage, endWelcome, showEnd),
        queueMessage: after(queueMessage, endWelcome),
        takePlace: after(takePlace, endWelcome, showEnd),
      },
    };
  }, [open, progress, showEnd]);
  return <ConversationContext value={own}>{children}</ConversationContext>;
}
