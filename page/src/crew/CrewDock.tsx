import type { BotGroup } from '@tovrane/shared/models';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { useCallback, useMemo, useState } from 'react';
import { useCrewHasArrived, useCrewRows, useCrewState } from '../live/CrewContext';
import { useRoomDialogs } from '../navigation/DialogsContext';
import { useRoomNavigation } from '../navigation/NavigationContext';
import { useOpenConversation } from '../navigation/useOpenConversation';
import { useT } from '../text/translation';
import { BotRowMenu } from './dock/BotRowMenu';
import { CrewFailure } from './dock/CrewFailure';
import { CrewFilter } from './dock/CrewFilter';
import { CrewHeader } from './dock/CrewHeader';
import { GroupMenu } from './dock/GroupMenu';
import { PinnedStrip } from './dock/PinnedStrip';
import { Roster } from './dock/Roster';
import { useCrewSidebarActions } from './dock/sidebarActions';
import { sidebarSections, splitCrew } from './dock/sidebarSections';
import { TemplatesButton } from './dock/TemplatesButton';
import { usePointerMenu } from './dock/usePointerMenu';
import './dock/crewDock.css';

/** Up to these widths the sidebar shows less: a shorter title, then the avatars alone. */
const SHORT_TITLE_WIDTH = 239;
const AVATARS_ONLY_WIDTH = 139;

/** The person's crew at a glance, and the way to each bot. */
export function CrewDock({ width }: { width: number }) {
  const t = useT();
  const isNarrow = width <= AVATARS_ONLY_WIDTH;
  const { workView, selectedId, closeWorkDetail } = useRoomNavigation();
  const dialogs = useRoomDialogs();

  const rows = useCrewRows();
  const groups = useCrewState((state) => state.groups);
  const unreadByBot = useCrewState((state) => state.unreadByBot);
  const { mainRow, pinned, rest } = useMemo(() => splitCrew(rows), [rows]);
  const sections = useMemo(
    () => sidebarSections(rest, groups, unreadByBot),
    [rest, groups, unreadByBot],
  );
  const pinnedRows = useMemo(() => (mainRow ? [mainRow, ...pinned] : pinned), [mainRow, pinned]);

  const [isFilterOpen, setFilterOpen] = useState(false);
  const [filter, setFilter] = useState('');
  const botMenu = usePointerMenu<string>();
  const menuBot = useLastKnownBot(botMenu.target);
  const groupMenu = usePointerMenu<BotGroup>();

  const openConversation = useOpenConversation();
  const onSelectBot = useCallback(
    (botId: string) => {
      closeWorkDetail();
      openConversation(botId);
    },
    [closeWorkDetail, openConversation],
  );
  const { rowActions, groupActions } = useCrewSidebarActions(rows, groups);

  const shownId = workView ? null : selectedId;
  const hasArrived = useCrewHasArrived();
  const emptyText = !hasArrived
    ? ''
    : filter.trim() !== ''
      ? t('sidebar.noMatch', { query: filter })
      : t(mainRow ? 'sidebar.emptyWithMain' : 'sidebar.empty');

  return (
    <aside className="tovrane-crew-dock" data-narrow={isNarrow || undefined}>
      <CrewHeader
        title={isNarrow ? null : width <= SHORT_TITLE_WIDTH ? 'sidebar.crewShort' : 'sidebar.crew'}
        isFilterOpen={isFilterOpen}
        onFilterOpenChange={setFilterOpen}
        onCreateBot={dialogs.openCreateBot}
      />
      <CrewFilter
        isOpen={isFilterOpen}
        text={filter}
        onChange={setFilter}
        searchEverything={dialogs.setSearchQuery}
      />
      <CrewFailure isNarrow={isNarrow} />
      <PinnedStrip
        rows={pinnedRows}
        selectedId={shownId}
        onSelectBot={onSelectBot}
        onOpenMenu={botMenu.openFor}
      />
      <Roster
        rows={rest}
        sections={sections}
        filter={filter}
        selectedId={shownId}
        emptyText={emptyText}
        onSelectBot={onSelectBot}
        onToggleGroup={groupActions.toggleCollapsed}
        onOpenBotMenu={botMenu.openFor}
        onOpenGroupMenu={groupMenu.openFor}
      />
      <footer className="flex justify-center p-2">
        <TemplatesButton isNarrow={isNarrow} />
      </footer>
      {menuBot && (
        <BotRowMenu bot={menuBot} {...botMenu.place} groups={groups} actions={rowActions} />
      )}
      {groupMenu.target && (
        <GroupMenu
          group={groupMenu.target}
          {...groupMenu.place}
          groups={groups}
          actions={groupActions}
        />
      )}
    </aside>
  );
}

/** A menu that asks before it deletes a bot still has to name it when another window was faster. */
function useLastKnownBot(botId: string | undefined): BotWithSandbox | undefined {
  const bot = useCrewState((state) => state.bots.find(({ id }) => id === botId));
  const [known, setKnown] = useState(bot);
  if (bot && bot !== known) setKnown(bot);
  return bot ?? known;
}
