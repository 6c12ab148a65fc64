import { useMemo, type CSSProperties, type ReactNode } from 'react';
import { DEFAULT_AVATAR_COLOR } from '../avatar/avatarColors';
import { botAccentPalette } from '../avatar/botAccentPalette';
import { useT } from '../text/translation';
import type { MentionBot } from './textPieces';

interface BotMentionButtonProps {
  bot: MentionBot;
  onBotMention: ((botId: string) => void) | undefined;
  children: ReactNode;
}

/** Another bot in the middle of a sentence, in its own colour; a press goes to it. */
export function BotMentionButton({ bot, onBotMention, children }: BotMentionButtonProps) {
  const t = useT();
  const colors = useMemo(() => {
    const palette = botAccentPalette(bot.avatarColor ?? DEFAULT_AVATAR_COLOR);
    return {
      '--mention-color': palette['--accent'],
      '--mention-ink-light': palette['--bot-accent-ink-light'],
      '--mention-ink-dark': palette['--bot-accent-ink-dark'],
    } as CSSProperties;
  }, [bot.avatarColor]);

  return (
    <button
      type="button"
      data-bot-mention={bot.id}
      style={colors}
      disabled={!onBotMention}
      title={onBotMention && t('mention.open', { name: bot.name })}
      onClick={() => onBotMention?.(bot.id)}
    >
      {children}
    </button>
  );
}
