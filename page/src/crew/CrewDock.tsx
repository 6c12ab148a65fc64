import { Button, Tooltip } from '@heroui/react';
import type { BotGroup } from '@tovrane/shared/models';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import { CircleAlert, LayoutTemplate, ListFilter, Plus, X } from 'lucide-react';
import { useCallback, useEffect, useMemo, useRef, useState, type MouseEvent } from 'react';
import { IconButton } from '../kit/IconButton';
import { useCrew, useCrewRows, useCrewState } from '../live/CrewContext';
import { useCrewReport } from '../navigation/CrewReport';
import { useDialogs } from '../navigation/DialogsContext';
import { useNavigation } from '../navigation/NavigationContext';
import { useStore } from '../store/store';
import { useT } from '../text/translation';
import { BotRowMenu } from './dock/BotRowMenu';
import { CrewFilter } from './dock/CrewFilter';
import { GroupMenu } from './dock/GroupMenu';
import { PinnedStrip } from './dock/PinnedStrip';
import { Roster } from './dock/Roster';
import { crewGroupActions, crewRowActions } from './dock/sidebarActions';
import { sidebarSections, splitCrew } from './dock/sidebarSections';
import './dock/crewDock.css';

interface CrewDockProps {
  width: number;
  /** Absent while the room has no search. */
  searchEverything?: (query: string) => void;
  /** Absent while the room has no templates. */
  openTemplates?: () => void;
}

/** Up to these widths the sidebar shows less: a shorter title, then the avatars alone. */
const SHORT_TITLE_WIDTH = 239;
const AVATARS_ONLY_WIDTH = 139;

/** The person's crew at a glance, and the way to each bot. */
export function CrewDock({ width, searchEverything, openTemplates }: CrewDockProps) {
  const t = useT();
  const isNarrow = width <= AVATARS_ONLY_WIDTH;
  const { workView, selectedId, closeWorkDetail, selectBot, setProfileBotId } = useNavigation();
  const dialogs = useDialogs();
  const crew = useCrew();
  const report = useCrewReport();
  const failure = useStore(report.failure);

  const rows = useCrewRows();
  const groups = useCrewState((state) => state.groups);
  const unreadByBot = useCrewState((state) => state.unreadByBot);
  const { main, pinned, rest } = useMemo(() => splitCrew(rows), [rows]);
  const sections = useMemo(
    () => sidebarSections(rest, groups, unreadByBot),
    [rest, groups, unreadByBot],
  );
  const pinnedRows = useMemo(() => (main ? [main, ...pinned] : pinned), [main, pinned]);

  const [isFilterOpen, setFilterOpen] = useState(false);
  const [filter, setFilter] = useState('');
  const botMenu = usePointerMenu<string>();
  const menuBot = useLastKnownBot(botMenu.target);
  const groupMenu = usePointerMenu<BotGroup>();

  const onSelectBot = useCallback(
    (botId: string) => {
      closeWorkDetail();
      selectBot(botId);
    },
    [closeWorkDetail, selectBot],
  );
  const openProfile = useCallback(
    (botId: string) => {
      onSelectBot(botId);
      setProfileBotId(botId);
    },
    [onSelectBot, setProfileBotId],
  );
  const rowActions = useMemo(
    () => crewRowActions({ crew, report, dialogs, rows, openProfile }),
    [crew, report, dialogs, rows, openProfile],
  );
  const groupActions = useMemo(
    () => crewGroupActions({ crew, report, dialogs, groups }),
    [crew, report, dialogs, groups],
  );

  const shownId = workView ? null : selectedId;
  const emptyText =
    filter.trim() !== ''
      ? t('sidebar.noMatch', { query: filter })
      : t(main ? 'sidebar.emptyWithMain' : 'sidebar.empty');

  return (
    <aside className="tovrane-crew-dock group/dock" data-narrow={isNarrow || undefined}>
      <header className="tovrane-crew-header">
        {!isNarrow && (
          <h2 className="min-w-0 flex-1 truncate text-lg font-semibold">
            {t(width <= SHORT_TITLE_WIDTH ? 'sidebar.crewShort' : 'sidebar.crew')}
          </h2>
        )}
        <IconButton
          label={t('sidebar.filter')}
          aria-expanded={isFilterOpen}
          className="tovrane-crew-filter-toggle"
          onPress={() => setFilterOpen(!isFilterOpen)}
        >
          <ListFilter />
        </IconButton>
        <IconButton label={t('sidebar.newBot')} onPress={() => dialogs.openCreateBot()}>
          <Plus />
        </IconButton>
      </header>
      <CrewFilter
        isOpen={isFilterOpen}
        text={filter}
        onChange={setFilter}
        searchEverything={searchEverything}
      />
      {failure !== null && (
        <div role="alert" className="tovrane-crew-failure">
          <span className={isNarrow ? 'sr-only' : 'min-w-0 flex-1 py-1.5 wrap-anywhere'}>
            {failure}
          </span>
          <IconButton
            label={t('sidebar.dismissError')}
            tooltip={isNarrow ? failure : undefined}
            className="text-danger"
            onPress={() => report.setFailure(null)}
          >
            {isNarrow ? <CircleAlert /> : <X />}
          </IconButton>
        </div>
      )}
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
      {openTemplates && (
        <footer className="flex justify-center p-2">
          <Tooltip delay={400} isDisabled={!isNarrow}>
            <Button
              fullWidth={!isNarrow}
              isIconOnly={isNarrow}
              variant="ghost"
              aria-label={t('app.shell.templates')}
              className="tovrane-templates-trigger"
              data-compact={isNarrow}
              onPress={() => openTemplates()}
            >
              <LayoutTemplate />
              {!isNarrow && t('app.shell.templates')}
            </Button>
            <Tooltip.Content placement="end">{t('app.shell.templates')}</Tooltip.Content>
          </Tooltip>
        </footer>
      )}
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

/** What a menu is open for, and where. Its target stays known while the menu fades out. */
function usePointerMenu<Target>() {
  const [menu, setMenu] = useState<{ target: Target; position: { x: number; y: number } }>();
  const [isOpen, setOpen] = useState(false);
  // The list would take the focus back to a row, also from the menu of a heading.
  const opener = useRef<Element | null>(null);
  useEffect(
    () => (isOpen ? () => (opener.current as HTMLElement | null)?.focus() : undefined),
    [isOpen],
  );
  const openFor = useCallback((target: Target, click: MouseEvent) => {
    click.preventDefault();
    click.stopPropagation();
    opener.current = document.activeElement;
    setMenu({ target, position: { x: click.clientX, y: click.clientY } });
    setOpen(true);
  }, []);
  const onClose = useCallback(() => setOpen(false), []);
  return {
    target: menu?.target,
    place: { position: menu?.position ?? { x: 0, y: 0 }, isOpen, onClose },
    openFor,
  };
}

/** A menu that asks before it deletes a bot still has to name it when another window was faster. */
function useLastKnownBot(botId: string | undefined): BotWithSandbox | undefined {
  const bot = useCrewState((state) => state.bots.find(({ id }) => id === botId));
  const [known, setKnown] = useState(bot);
  if (bot && bot !== known) setKnown(bot);
  return bot ?? known;
}
