import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useEffect, useEffectEvent, useState, type KeyboardEvent, type ReactNode } from 'react';
import { useToolList } from '../../chat/useToolList';
import { isComposingKey } from '../../kit/isComposingKey';
import { useCrewState } from '../../live/CrewContext';
import { useT } from '../../text/translation';
import { BOT_PALETTE_LIST_ID, BotPalette, botPaletteOptionId } from './BotPalette';
import {
  filterMentionBots,
  filterPaletteCommands,
  filterPaletteTools,
  type ComposerCommand,
} from './paletteRows';
import { followDraft, NO_PALETTE, paletteKey, type Palettes } from './paletteState';
import {
  insertMention,
  insertToolAlias,
  mentionQueryAt,
  removeSlashQuery,
  type EditedDraft,
} from './paletteText';
import {
  TOOL_PALETTE_LIST_ID,
  ToolPalette,
  toolPaletteOptionId,
  type ToolPaletteRow,
} from './ToolPalette';

interface PaletteOptions {
  botId: string;
  commands: readonly ComposerCommand[];
  /** The field as it stands. */
  read(): EditedDraft;
  write(edited: EditedDraft): void;
  onCommand(command: ComposerCommand): void;
}

/** The palette over the field: what it shows, and the keys that it takes from the field. */
export function usePalettes({ botId, commands, read, write, onCommand }: PaletteOptions) {
  const t = useT();
  const tools = useToolList();
  const [palettes, setPalettes] = useState<Palettes>(NO_PALETTE);
  const { open } = palettes;
  const hasOtherBots = useCrewState((state) => state.bots.some(({ id }) => id !== botId));
  // Only while they are listed, or the composer would be drawn again with each bot's news.
  const crew = useCrewState((state) => (open?.kind === 'bot' ? state.bots : null));

  const close = () => setPalettes((current) => ({ ...current, open: null }));
  const select = (selected: number) =>
    setPalettes(
      (current) => (current.open && { ...current, open: { ...current.open, selected } }) || current,
    );
  usePressOutside(open !== null, close);

  const toolRows: ToolPaletteRow[] =
    open?.kind === 'tool'
      ? [
          ...filterPaletteCommands(commands, open.query, t).map((command) => ({ command })),
          ...filterPaletteTools(tools, open.query).map((tool) => ({ tool })),
        ]
      : [];
  const bots: BotWithSandbox[] =
    crew && open
      ? filterMentionBots(
          crew.filter(({ id }) => id !== botId),
          open.query,
        )
      : [];

  function pick(index: number) {
    const { draft, caret } = read();
    const row = toolRows[index];
    const bot = bots[index];
    close();
    if (row && 'command' in row) {
      write(removeSlashQuery(draft, caret));
      onCommand(row.command);
    } else if (row) {
      write(insertToolAlias(draft, caret, row.tool.alias));
    } else if (bot) {
      const start = mentionQueryAt(draft, caret)?.start ?? caret;
      const edited = insertMention(draft, caret, bot.name);
      const value = edited.draft.slice(start, edited.caret);
      setPalettes({ open: null, mentionInsertion: { start, end: edited.caret, value } });
      write(edited);
    }
  }

  /** Whether the key was for the palette. */
  function handleKey(event: KeyboardEvent): boolean {
    if (!open || isComposingKey(event)) return false;
    const action = paletteKey(event.key, open.selected, toolRows.length + bots.length);
    if (!action) return false;
    event.preventDefault();
    event.stopPropagation();
    if (action === 'close') close();
    else if (action === 'pick') pick(open.selected);
    else select(action.select);
    return true;
  }

  const choosing = { selected: open?.selected ?? 0, onSelect: select, onPick: pick };
  let palette: ReactNode = null;
  if (open?.kind === 'tool') palette = <ToolPalette rows={toolRows} {...choosing} />;
  if (open?.kind === 'bot') palette = <BotPalette bots={bots} {...choosing} />;

  return {
    palette,
    handleKey,
    close,
    /** To be told of every edit and every move of the caret. */
    follow: (edited: EditedDraft) =>
      setPalettes((current) =>
        followDraft(current, edited, {
          tool: tools.length + commands.length > 0,
          bot: hasOtherBots,
        }),
      ),
    fieldProps: open && fieldProps(open.kind, toolRows.length + bots.length > 0, open.selected),
  };
}

/** How a screen reader hears of the list while the focus stays in the field. */
function fieldProps(kind: 'tool' | 'bot', hasRows: boolean, selected: number) {
  const optionId = kind === 'tool' ? toolPaletteOptionId : botPaletteOptionId;
  return {
    'aria-controls': kind === 'tool' ? TOOL_PALETTE_LIST_ID : BOT_PALETTE_LIST_ID,
    'aria-activedescendant': hasRows ? optionId(selected) : undefined,
  };
}

function usePressOutside(isOpen: boolean, close: () => void) {
  const onPress = useEffectEvent(({ target }: Event) => {
    const isInside =
      target instanceof Element &&
      target.closest('.tovrane-composer-palette, .tovrane-composer-pill');
    if (!isInside) close();
  });
  useEffect(() => {
    if (!isOpen) return undefined;
    const listener = (event: Event) => onPress(event);
    document.addEventListener('pointerdown', listener, true);
    return () => document.removeEventListener('pointerdown', listener, true);
  }, [isOpen]);
}
