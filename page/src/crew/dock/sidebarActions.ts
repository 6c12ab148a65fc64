import type { BotGroup } from '@tovrane/shared/models';
import { useCallback, useMemo } from 'react';
import { useCrew } from '../../live/CrewContext';
import type { CrewRow } from '../model/crewRow';
import { useCrewReport, type CrewReport } from '../../navigation/CrewReport';
import { useRoomDialogs } from '../../navigation/DialogsContext';
import { useRoomNavigation } from '../../navigation/NavigationContext';
import { groupFailureText } from '../model/apiFailureText';

type Crew = Pick<
  ReturnType<typeof useCrew>,
  'saveBot' | 'duplicateExistingBot' | 'removeBot' | 'markUnread' | 'saveGroup'
>;
type Report = Pick<CrewReport, 'reportBotMutation' | 'setBotActionFailure'>;
type Dialogs = Pick<
  ReturnType<typeof useRoomDialogs>,
  'setGroupDialog' | 'setDeletingGroup' | 'setDeleteRequest'
>;

export type CrewRowActions = ReturnType<typeof crewRowActions>;
export type CrewGroupActions = ReturnType<typeof crewGroupActions>;

/** What a person can do from the sidebar. The same until the crew changes, since each row gets it. */
export function useCrewSidebarActions(rows: readonly CrewRow[], groups: readonly BotGroup[]) {
  const { closeWorkDetail, selectBot, setProfileBotId } = useRoomNavigation();
  const dialogs = useRoomDialogs();
  const crew = useCrew();
  const report = useCrewReport();
  const openProfile = useCallback(
    (botId: string) => {
      closeWorkDetail();
      selectBot(botId);
      setProfileBotId(botId);
    },
    [closeWorkDetail, selectBot, setProfileBotId],
  );
  const rowActions = useMemo(
    () => crewRowActions({ crew, report, dialogs, rows, openProfile }),
    [crew, report, dialogs, rows, openProfile],
  );
  const groupActions = useMemo(
    () => crewGroupActions({ crew, report, dialogs, groups }),
    [crew, report, dialogs, groups],
  );
  return { rowActions, groupActions };
}

/** What a person can do with one bot of the sidebar. */
export function crewRowActions({
  crew,
  report: { reportBotMutation, setBotActionFailure },
  dialogs,
  rows,
  openProfile,
}: {
  crew: Crew;
  report: Report;
  dialogs: Dialogs;
  rows: readonly CrewRow[];
  openProfile(botId: string): void;
}) {
  return {
    editProfile(botId: string) {
      setBotActionFailure(null);
      openProfile(botId);
    },
    togglePin(botId: string) {
      const row = rows.find(({ id }) => id === botId);
      if (row) void reportBotMutation(() => crew.saveBot(botId, { pinned: !row.bot.pinned }));
    },
    hide: (botId: string) =>
      void reportBotMutation(() => crew.saveBot(botId, { hiddenFromSidebar: true })),
    duplicate: (botId: string) => void reportBotMutation(() => crew.duplicateExistingBot(botId)),
    remove: (botId: string) => void reportBotMutation(() => crew.removeBot(botId)),
    moveToGroup: (botId: string, groupId: string | null) =>
      void reportBotMutation(() => crew.saveBot(botId, { groupId }), groupFailureText),
    newGroupFor: (botId: string) => dialogs.setGroupDialog({ group: null, forBotId: botId }),
    markUnread: (botId: string) => void reportBotMutation(() => crew.markUnread(botId)),
    clearChat: (botId: string) => dialogs.setDeleteRequest({ kind: 'clear', botId }),
  };
}

/** What a person can do with one group of the sidebar. */
export function crewGroupActions({
  crew,
  report: { reportBotMutation },
  dialogs,
  groups,
}: {
  crew: Crew;
  report: Report;
  dialogs: Dialogs;
  groups: readonly BotGroup[];
}) {
  return {
    toggleCollapsed: ({ id, collapsed }: BotGroup) =>
      void reportBotMutation(() => crew.saveGroup(id, { collapsed: !collapsed }), groupFailureText),
    edit: (group: BotGroup) => dialogs.setGroupDialog({ group }),
    move(group: BotGroup, step: -1 | 1) {
      const moved = movedGroups(groups, group.id, step);
      if (moved) void reportBotMutation(() => saveOrder(crew, moved), groupFailureText);
    },
    remove: (group: BotGroup) => dialogs.setDeletingGroup(group),
  };
}

/** Undefined when the group stands at that end already. */
function movedGroups(groups: readonly BotGroup[], groupId: string, step: -1 | 1) {
  const from = groups.findIndex(({ id }) => id === groupId);
  const neighbour = groups[from + step];
  if (from < 0 || !neighbour) return undefined;
  return groups.with(from, neighbour).with(from + step, groups[from]!);
}

/** One after another, so that a failure leaves the rest as it was. */
async function saveOrder(crew: Crew, groups: readonly BotGroup[]) {
  for (const [sortOrder, group] of groups.entries()) {
    if (group.sortOrder === sortOrder) continue;
    const saved = await crew.saveGroup(group.id, { sortOrder });
    if (!saved.ok) return saved;
  }
  return { ok: true, value: undefined } as const;
}
