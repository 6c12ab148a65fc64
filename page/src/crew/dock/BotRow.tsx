/*
 * Draws one bot in the sidebar's list, with its avatar, name, preview and status. The outer row
 * gives the list box its id and text and passes right clicks on with the bot's id. The memoized
 * face inside takes only that id and reads the bot and its unread count from the crew state. In
 * the narrow layout the name and preview are hidden, and the avatar with its own dot stands for
 * the row.
 */
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { memo, useMemo, type MouseEvent } from 'react';
import { ListBoxItem } from 'react-aria-components/ListBox';
import { Text } from 'react-aria-components/Text';
import { BotAvatar } from '../../avatar/BotAvatar';
import { BotStatusDot } from '../../avatar/BotStatusDot';
import { useCrewState } from '../../live/CrewContext';
import { buildCrewRow } from '../model/crewRow';
import { useT } from '../../text/translation';
import type { ListedBot } from './listedCrew';

export type OpenBotMenu = (botId: string, click: MouseEvent) => void;

/**
 * `textValue` is the plain text that the list box uses for typing ahead, since the row's content
 * is made of components.
 */
export const BotRow = ({ bot, onOpenMenu }: { bot: ListedBot; onOpenMenu: OpenBotMenu }) => (
  <ListBoxItem
    id={bot.id}
    textValue={bot.name}
    className="tovrane-crew-row"
    onContextMenu={(click) => onOpenMenu(bot.id, click)}
  >
    <BotRowFace botId={bot.id} />
  </ListBoxItem>
);

/** Follows its bot by itself, so that news of one bot draws one row. */
const BotRowFace = memo(function BotRowFace({ botId }: { botId: string }) {
  const t = useT();
  const bot = useCrewState((crew) => crew.bots.find(({ id }) => id === botId));
  const unread = useUnread(botId);
  // This hook has to come before the early return, because hooks must run in the same order on
  // every render. A bot that has left the crew gives an empty preview here, and then no row
  // content.
  const preview = useMemo(() => (bot ? buildCrewRow(bot, t).preview : ''), [bot, t]);
  if (!bot) return null;
  const { name } = bot;
  // The label sits on the avatar and holds both name and preview, so it still names the row when
  // the text beside it is hidden.
  return (
    <>
      <Text
        slot="label"
        aria-label={t('sidebar.rowLabel', { name, preview })}
        title={t('sidebar.rowTitle', { name, preview })}
        className="relative shrink-0"
      >
        <BotAvatar bot={bot} size="row" status={bot.status} />
        <CompactStatusDot bot={bot} unread={unread} />
      </Text>
      <span className="min-w-0 flex-1 in-data-narrow:hidden">
        <span className="flex items-center gap-2">
          <span
            dir="auto"
            className={`flex-1 truncate text-foreground ${unread > 0 ? 'font-semibold' : 'font-medium'}`}
          >
            {name}
          </span>
          {/* Read out after the row's name, which says nothing of it. */}
          <Text slot="description" className="contents">
            <NewsDot bot={bot} unread={unread} />
          </Text>
        </span>
        <span dir="auto" className="block truncate text-sm text-muted">
          {preview}
        </span>
      </span>
    </>
  );
});

/**
 * A bot without an entry in the map has zero unread.
 */
export const useUnread = (botId: string) =>
  useCrewState((crew) => crew.unreadByBot.get(botId) ?? 0);

interface DotProps {
  bot: BotWithSandbox;
  unread: number;
}

/** Only for a bot that has something to tell. */
export const NewsDot = ({ bot, unread }: DotProps) =>
  bot.status === 'IDLE' && unread === 0 ? null : (
    <BotStatusDot status={bot.status} unread={unread} />
  );

/** Stands on the avatar while there is no room for the name. */
export const CompactStatusDot = ({ bot, unread }: DotProps) => (
  <span className="tovrane-crew-compact-dot">
    <BotStatusDot status={bot.status} unread={unread} />
  </span>
);
