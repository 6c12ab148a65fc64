import { Chip } from '@heroui/react';
import type { BotGroup } from '@tovrane/shared/models';
import { ChevronDown } from 'lucide-react';
import { Button } from 'react-aria-components/Button';
import { ListStateContext } from 'react-aria-components/ListBox';
import { useContext, type FocusEvent, type KeyboardEvent, type MouseEvent } from 'react';
import { useT } from '../../text/translation';
import { headingKey } from './headingKeys';
import { PendingApprovals } from './PendingApprovals';
import type { SidebarSection } from './sidebarSections';

export type OpenGroupMenu = (group: BotGroup, click: MouseEvent) => void;

interface GroupHeadingProps {
  section: SidebarSection;
  isCollapsed: boolean;
  isFiltering: boolean;
  onToggle(group: BotGroup): void;
  onSelectBot(botId: string): void;
  onOpenMenu: OpenGroupMenu;
}

export function GroupHeading({
  section,
  isCollapsed,
  isFiltering,
  onToggle,
  onSelectBot,
  onOpenMenu,
}: GroupHeadingProps) {
  const t = useT();
  const { group, unread, approvalBots, rows } = section;
  return (
    <div
      {...useHeadingFocus()}
      data-key={headingKey(section)}
      className="tovrane-crew-heading"
      onContextMenu={group ? (click) => onOpenMenu(group, click) : undefined}
    >
      {group ? (
        <Button
          excludeFromTabOrder
          isDisabled={isFiltering}
          aria-expanded={!isCollapsed}
          aria-label={group.name}
          className="tovrane-crew-heading-toggle"
          onPress={() => onToggle(group)}
        >
          <ChevronDown aria-hidden className="tovrane-crew-chevron" />
          <span dir="auto" className="truncate in-data-narrow:hidden" title={group.name}>
            {group.name}
          </span>
        </Button>
      ) : (
        <span className="truncate ps-1.5 in-data-narrow:hidden">{t('sidebar.unassigned')}</span>
      )}
      {unread > 0 && (
        <Chip
          size="sm"
          color="accent"
          variant="soft"
          aria-label={t('sidebar.unread', { count: unread })}
          className="tabular-nums in-data-narrow:hidden"
        >
          {unread > 99 ? '99+' : unread}
        </Chip>
      )}
      {approvalBots.length > 0 && (
        <PendingApprovals bots={approvalBots} onSelectBot={onSelectBot} />
      )}
      {isCollapsed && (
        <span className="ms-auto pe-1 tabular-nums in-data-narrow:hidden">{rows.length}</span>
      )}
    </div>
  );
}

/** Keeps the list, which would give the focus to a row, from hearing that a heading has it. */
function useHeadingFocus() {
  const { selectionManager } = useContext(ListStateContext)!;
  return {
    onFocus(focus: FocusEvent) {
      focus.stopPropagation();
      selectionManager.setFocused(false);
    },
    onKeyDown({ key, target, currentTarget }: KeyboardEvent) {
      if (key !== 'ArrowLeft' && key !== 'ArrowRight') return;
      const buttons = [...currentTarget.querySelectorAll<HTMLElement>('button:enabled')];
      buttons.find((button) => button !== target)?.focus();
    },
  };
}
