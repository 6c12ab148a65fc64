import type { BotGroup } from '@tovrane/shared/models';
import { Collection } from 'react-aria-components/Collection';
import { Header } from 'react-aria-components/Header';
import { ListBox, ListBoxSection } from 'react-aria-components/ListBox';
import { Virtualizer } from 'react-aria-components/Virtualizer';
import { memo, useMemo, useState, type KeyboardEvent } from 'react';
import type { CrewRow } from '../../messages/crewRow';
import { useT } from '../../text/translation';
import { BotRow, type OpenBotMenu } from './BotRow';
import { GroupHeading, type OpenGroupMenu } from './GroupHeading';
import { listStops, stepOverHeading } from './headingKeys';
import { RosterLayout } from './RosterLayout';
import { filterSections, rowMatchesFilter, type SidebarSection } from './sidebarSections';

interface RosterProps {
  rows: readonly CrewRow[];
  sections: readonly SidebarSection[] | null;
  filter: string;
  selectedId: string | null;
  emptyText: string;
  onSelectBot(botId: string): void;
  onToggleGroup(group: BotGroup): void;
  onOpenBotMenu: OpenBotMenu;
  onOpenGroupMenu: OpenGroupMenu;
}

/** Every bot that is not pinned, in its group when there are groups. */
export const Roster = memo(function Roster({
  rows,
  sections,
  filter,
  selectedId,
  emptyText,
  onSelectBot,
  onToggleGroup,
  onOpenBotMenu,
  onOpenGroupMenu,
}: RosterProps) {
  const t = useT();
  const isFiltering = filter.trim() !== '';
  const shownRows = useMemo(
    () => (isFiltering ? rows.filter((row) => rowMatchesFilter(row, filter)) : rows),
    [rows, filter, isFiltering],
  );
  const shownSections = useMemo(
    () => sections && (isFiltering ? filterSections(sections, filter) : sections),
    [sections, filter, isFiltering],
  );
  const isCollapsed = ({ group }: SidebarSection) => !isFiltering && group?.collapsed === true;

  const [layout] = useState(() => new RosterLayout());

  function onArrowKey(press: KeyboardEvent<HTMLElement>) {
    const step = press.key === 'ArrowUp' ? -1 : press.key === 'ArrowDown' ? 1 : undefined;
    const from = (press.target as Element).closest<HTMLElement>('[data-key]')?.dataset.key;
    if (!step || !from || !shownSections || !press.currentTarget.contains(press.target as Node))
      return;
    const to = stepOverHeading(listStops(shownSections, isFiltering), from, step);
    if (to === undefined) return;
    press.preventDefault();
    press.stopPropagation();
    const stop = press.currentTarget.querySelector<HTMLElement>(`[data-key="${CSS.escape(to)}"]`);
    (stop?.querySelector<HTMLElement>('button:enabled') ?? stop)?.focus();
  }

  const renderRow = (row: CrewRow) => <BotRow row={row} onOpenMenu={onOpenBotMenu} />;

  return (
    <div className="min-h-0 flex-1" onKeyDownCapture={onArrowKey}>
      <Virtualizer layout={layout}>
        <ListBox
          aria-label={t('sidebar.bots')}
          className="tovrane-crew-roster"
          selectionMode="single"
          selectedKeys={selectedId === null ? [] : [selectedId]}
          escapeKeyBehavior="none"
          onSelectionChange={(keys) => {
            // Nothing selected: the person chose the selected bot again.
            const [botId = selectedId] = keys === 'all' ? [] : keys;
            if (botId !== null) onSelectBot(String(botId));
          }}
          renderEmptyState={() => (
            <p className="px-3 py-2 text-sm text-muted in-data-narrow:hidden">{emptyText}</p>
          )}
        >
          {shownSections ? (
            <Collection
              key="groups"
              items={shownSections}
              dependencies={[isFiltering, onToggleGroup]}
            >
              {(section) => (
                <ListBoxSection id={section.id}>
                  <Header>
                    <GroupHeading
                      section={section}
                      isCollapsed={isCollapsed(section)}
                      isFiltering={isFiltering}
                      onToggle={onToggleGroup}
                      onSelectBot={onSelectBot}
                      onOpenMenu={onOpenGroupMenu}
                    />
                  </Header>
                  <Collection items={isCollapsed(section) ? [] : section.rows}>
                    {renderRow}
                  </Collection>
                </ListBoxSection>
              )}
            </Collection>
          ) : (
            <Collection key="bots" items={shownRows}>
              {renderRow}
            </Collection>
          )}
        </ListBox>
      </Virtualizer>
    </div>
  );
});
