/*
 * Draws the heading of one sidebar section, with its name, unread count, pending approvals and,
 * when collapsed, the number of its rows. The heading receives only an id and finds the section's
 * current data through a context, so the list need not pass that data down. Its focus handlers
 * keep the surrounding list box from treating focus on a heading as its own.
 */
import { Chip, Tooltip } from '@heroui/react';
import type { BotGroup } from '@tovrane/shared/models';
import { ChevronDown } from 'lucide-react';
import { Button } from 'react-aria-components/Button';
import { ListStateContext } from 'react-aria-components/ListBox';
import {
  createContext,
  useContext,
  type FocusEvent,
  type KeyboardEvent,
  type MouseEvent,
} from 'react';
import { useT } from '../../text/translation';
import { showsCollapsed } from './listedCrew';
import { PendingApprovals } from './PendingApprovals';
import type { SidebarSection } from './sidebarSections';

export type OpenGroupMenu = (group: BotGroup, click: MouseEvent) => void;

/** What the headings show and do. It changes far more often than the list that they stand in. */
export const HeadingsContext = createContext<{
  sections: readonly SidebarSection[];
  filter: string;
  onToggleGroup(group: BotGroup): void;
  onOpenGroupMenu: OpenGroupMenu;
  onSelectBot(botId: string): void;
} | null>(null);

/**
 * Makes the DOM id from the section's id, so "a1" becomes "crew-heading-a1".
 */
export const headingId = (sectionId: string) => `crew-heading-${sectionId}`;

export function GroupHeading({ id }: { id: string }) {
  const t = useT();
  // The `!` makes a provider a precondition: with the default null, this destructuring throws.
  const { sections, filter, onToggleGroup, onOpenGroupMenu, onSelectBot } =
    useContext(HeadingsContext)!;
  const focusHandlers = useHeadingFocus();
  const section = sections.find((one) => one.id === id);
  if (!section) return null;
  const { group, unread, approvalBots, rows } = section;
  const isCollapsed = showsCollapsed(section, filter);
  // A section without a group is the unassigned one and has neither a toggle nor a menu. The
  // toggle is also disabled while the filter holds more than spaces. The chip shows 99 as it is
  // and 100 as "99+", but its label keeps the exact count.
  return (
    <div
      {...focusHandlers}
      id={headingId(id)}
      data-key={id}
      className="tovrane-crew-heading"
      onContextMenu={group ? (click) => onOpenGroupMenu(group, click) : undefined}
    >
      {group ? (
        <Tooltip delay={400} closeDelay={0}>
          <Button
            excludeFromTabOrder
            isDisabled={filter.trim() !== ''}
            aria-expanded={!isCollapsed}
            aria-label={group.name}
            className="tovrane-crew-heading-toggle"
            onPress={() => onToggleGroup(group)}
          >
            <ChevronDown aria-hidden className="tovrane-crew-chevron" />
            <span dir="auto" className="truncate in-data-narrow:hidden">
              {group.name}
            </span>
          </Button>
          <Tooltip.Content placement="bottom start">{group.name}</Tooltip.Content>
        </Tooltip>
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

/** Once a dialog closes, the list would take the focus that goes back to a heading, and lose it. */
const keepReturn = (heading: HTMLElement | null) =>
  heading?.addEventListener('react-aria-focus-scope-restore', (event) => event.stopPropagation());

/** Keeps the list, which would give the focus to a row, from hearing that a heading has it. */
function useHeadingFocus() {
  const { selectionManager } = useContext(ListStateContext)!;
  return {
    ref: keepReturn,
    // Stopping the event keeps the list's own focus handler from running, and `setFocused(false)`
    // tells its selection that the list no longer has the focus.
    onFocus(focus: FocusEvent) {
      focus.stopPropagation();
      selectionManager.setFocused(false);
    },
    onKeyDown({ key, target, currentTarget }: KeyboardEvent) {
      if (key !== 'ArrowLeft' && key !== 'ArrowRight') return;
      // Either arrow moves to the first enabled button that is not the current one, so with two
      // buttons both keys switch between them. A disabled toggle is passed over, and with no other
      // button the focus stays.
      const buttons = [...currentTarget.querySelectorAll<HTMLElement>('button:enabled')];
      buttons.find((button) => button !== target)?.focus();
    },
  };
}
