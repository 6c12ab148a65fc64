import type { BotWithSandbox } from '@tovrane/shared/rest';
import { BotAvatar } from '../../avatar/BotAvatar';
import { useT } from '../../text/translation';
import { ComposerPalette, PaletteRow } from './ComposerPalette';

export const BOT_PALETTE_LIST_ID = 'tovrane-bot-palette-list';
export const botPaletteOptionId = (index: number) => `tovrane-bot-palette-opt-${index}`;

interface BotPaletteProps {
  bots: readonly BotWithSandbox[];
  selected: number;
  onSelect(index: number): void;
  onPick(index: number): void;
}

export function BotPalette({ bots, selected, onSelect, onPick }: BotPaletteProps) {
  const t = useT();
  return (
    <ComposerPalette
      id={BOT_PALETTE_LIST_ID}
      kind="bot"
      label={t('composer.bots')}
      emptyText={t('composer.bot.noMatch')}
    >
      {bots.map((bot, index) => (
        <PaletteRow
          key={bot.id}
          id={botPaletteOptionId(index)}
          isSelected={index === selected}
          onSelect={() => onSelect(index)}
          onPick={() => onPick(index)}
          data-bot-row={bot.id}
        >
          <BotAvatar bot={bot} size="xs" />
          <span className="min-w-0 flex-1">
            <span dir="auto" className="block truncate text-sm font-medium">
              @{bot.name}
            </span>
            <span dir="auto" className="block truncate text-xs text-muted">
              {bot.role}
            </span>
          </span>
        </PaletteRow>
      ))}
    </ComposerPalette>
  );
}
