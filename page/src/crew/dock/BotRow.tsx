import type { BotWithSandbox } from '@tovrane/shared/rest';
import { ListBoxItem } from 'react-aria-components/ListBox';
import { memo, type MouseEvent } from 'react';
import { BotAvatar } from '../../avatar/BotAvatar';
import { BotStatusDot } from '../../avatar/BotStatusDot';
import { useCrewState } from '../../live/CrewContext';
import type { CrewRow } from '../../messages/crewRow';
import { useT } from '../../text/translation';

export type OpenBotMenu = (bot: BotWithSandbox, click: MouseEvent) => void;

export function BotRow({ row, onOpenMenu }: { row: CrewRow; onOpenMenu: OpenBotMenu }) {
  const t = useT();
  const { bot, preview } = row;
  return (
    <ListBoxItem
      id={row.id}
      textValue={bot.name}
      aria-label={t('sidebar.rowLabel', { name: bot.name, preview })}
      className="tovrane-crew-row"
      onContextMenu={(click) => onOpenMenu(bot, click)}
    >
      <BotRowFace row={row} />
    </ListBoxItem>
  );
}

/** Apart from the item around it, which the list draws again for every change of focus. */
const BotRowFace = memo(function BotRowFace({ row: { bot, preview } }: { row: CrewRow }) {
  const t = useT();
  const unread = useUnread(bot.id);
  return (
    <>
      <span
        className="relative shrink-0"
        title={t('sidebar.rowTitle', { name: bot.name, preview })}
      >
        <BotAvatar bot={bot} size="row" status={bot.status} />
        <CompactStatusDot bot={bot} unread={unread} />
      </span>
      <span className="min-w-0 flex-1 in-data-narrow:hidden">
        <span className="flex items-center gap-2">
          <span
            dir="auto"
            className={`flex-1 truncate text-foreground ${unread > 0 ? 'font-semibold' : 'font-medium'}`}
          >
            {bot.name}
          </span>
          <NewsDot bot={bot} unread={unread} />
        </span>
        <span dir="auto" className="block truncate text-sm text-muted">
          {preview}
        </span>
      </span>
    </>
  );
});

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
