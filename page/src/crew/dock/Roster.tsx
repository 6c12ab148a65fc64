import type { BotGroup } from '@tovrane/shared/models';
import { memo, useMemo, useState, type KeyboardEvent } from 'react';
import { Collection } from 'react-aria-components/Collection';
import { Header } from 'react-aria-components/Header';
import { ListBox, ListBoxSection } from 'react-aria-components/ListBox';
import { Virtualizer } from 'react-aria-components/Virtualizer';
import type { CrewRow } from '../model/crewRow';
import { useSteady } from '../../store/useSteady';
import { useT } from '../../text/translation';
import { BotRow, type OpenBotMenu } from './BotRow';
import { GroupHeading, headingId, HeadingsContext, type OpenGroupMenu } from './GroupHeading';
import { listedCrew, stepOverHeading, type ListedBot, type ListedCrew } from './listedCrew';
import { RosterLayout } from './RosterLayout';
import type { SidebarSection } from './sidebarSections';

interface RosterProps extends Omit<RosterListProps, 'listed'> {
  rows: readonly CrewRow[];
  sections: readonly SidebarSection[] | null;
  filter: string;
  onToggleGroup(group: BotGroup): void;
  onOpenGroupMenu: OpenGroupMenu;
}

/** Every bot that is not pinned, in its group when there are groups. */
export function Roster({
  rows,
  sections,
  filter,
  onToggleGroup,
  onOpenGroupMenu,
  ...list
}: RosterProps) {
  const listed = useSteady(
    useMemo(() => listedCrew(rows, sections, filter), [rows, sections, filter]),
  );
  const { onSelectBot } = list;
  const headings = useMemo(
    () => ({ sections: sections ?? [], filter, onToggleGroup, onOpenGroupMenu, onSelectBot }),
    [sections, filter, onToggleGroup, onOpenGroupMenu, onSelectBot],
  );
  return (
    <HeadingsContext value={headings}>
      <RosterList listed={listed} {...list} />
    </HeadingsContext>
  );
}

/** Else a section would take all that its heading says for its name. */
const UNNAMING = { slot: null } as object;

interface RosterListProps {
  listed: ListedCrew;
  selectedId: string | null;
  emptyText: string;
  onSelectBot(botId: string): void;
  onOpenBotMenu: OpenBotMenu;
}

const RosterList = memo(function RosterList({
  listed: { bots, sections },
  selectedId,
  emptyText,
  onSelectBot,
  onOpenBotMenu,
}: RosterListProps) {
  const t = useT();
  const [layout] = useState(() => new RosterLayout());

  function onArrowKey(press: KeyboardEvent<HTMLElement>) {
    const step = press.key === 'ArrowUp' ? -1 : press.key === 'ArrowDown' ? 1 : undefined;
    const { currentTarget: list, target } = press;
    // A key may also come from a popover, which stands elsewhere in the document.
    if (!step || !sections || !(target instanceof Element && list.contains(target))) return;
    const from = target.closest<HTMLElement>('[data-key]')?.dataset.key;
    const isCollapsed = sections.every(({ bots }) => bots.length === 0);
    const to = from
      ? stepOverHeading(sections, from, step)
      : // Without any row to give it to, the list itself has the focus.
        isCollapsed && sections.at(step > 0 ? 0 : -1)?.id;
    if (!to) return;
    press.preventDefault();
    press.stopPropagation();
    const stop = list.querySelector<HTMLElement>(`[data-key="${CSS.escape(to)}"]`);
    (stop?.querySelector<HTMLElement>('button:enabled') ?? stop)?.focus();
  }

  const renderBot = (bot: ListedBot) => <BotRow bot={bot} onOpenMenu={onOpenBotMenu} />;

  return (
    <div className="min-h-0 flex-1" onKeyDownCapture={onArrowKey}>
      {/* A list box may hold no buttons: only the eye finds the headings in it. */}
      {sections && (
        <div role="group" aria-owns={sections.map(({ id }) => headingId(id)).join(' ')} />
      )}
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
          renderEmptyState={() =>
            // Bots in collapsed groups are there all the same.
            !sections?.length && (
              <p className="px-3 py-2 text-sm text-muted in-data-narrow:hidden">{emptyText}</p>
            )
          }
        >
          {sections ? (
            <Collection key="sections" items={sections}>
              {(section) => (
                <ListBoxSection
                  id={section.id}
                  aria-label={section.name ?? t('sidebar.unassigned')}
                >
                  <Header {...UNNAMING}>
                    <GroupHeading id={section.id} />
                  </Header>
                  <Collection items={section.bots}>{renderBot}</Collection>
                </ListBoxSection>
              )}
            </Collection>
          ) : (
            <Collection key="bots" items={bots}>
              {renderBot}
            </Collection>
          )}
        </ListBox>
      </Virtualizer>
    </div>
  );
});
