import type { BotGroup } from '@tovrane/shared/models';
import type { CrewRow } from '../model/crewRow';

/** The bots of one group as the sidebar lists them. */
export interface SidebarSection {
  id: string;
  /** Null for the bots that are in no group. */
  group: BotGroup | null;
  rows: readonly CrewRow[];
  unread: number;
  /** The bots that wait for the person's approval. */
  approvalBots: readonly CrewRow[];
}

const UNASSIGNED_SECTION_ID = 'section:unassigned';

const isMain = ({ bot }: CrewRow) => bot.kind === 'MAIN';

/** Where each bot stands: the main bot first, then what the person pinned, then the list. */
export function splitCrew(rows: readonly CrewRow[]) {
  return {
    mainRow: rows.find(isMain),
    pinned: rows.filter((row) => row.bot.pinned && !isMain(row)),
    rest: rows.filter((row) => !row.bot.pinned && !isMain(row)),
  };
}

/** Null while no bot is in a group: the list then needs no headings. */
export function sidebarSections(
  rows: readonly CrewRow[],
  groups: readonly BotGroup[],
  unreadByBot: ReadonlyMap<string, number>,
): readonly SidebarSection[] | null {
  const known = new Set(groups.map(({ id }) => id));
  // A bot may name a group that was deleted meanwhile.
  const groupIdOf = ({ bot: { groupId } }: CrewRow) =>
    groupId !== null && known.has(groupId) ? groupId : null;
  if (rows.every((row) => groupIdOf(row) === null)) return null;

  return [...groups, null]
    .map((group) => {
      const members = rows.filter((row) => groupIdOf(row) === (group?.id ?? null));
      return {
        id: group ? `section:${group.id}` : UNASSIGNED_SECTION_ID,
        group,
        rows: members,
        unread: members.reduce((sum, { id }) => sum + (unreadByBot.get(id) ?? 0), 0),
        approvalBots: members.filter(({ bot }) => bot.status === 'AWAITING_APPROVAL'),
      };
    })
    .filter((section) => section.rows.length > 0);
}

/** The rows in the order in which the list shows them, also those of collapsed groups. */
export const sidebarBotOrder = (
  rows: readonly CrewRow[],
  sections: readonly SidebarSection[] | null,
): readonly CrewRow[] => sections?.flatMap((section) => section.rows) ?? rows;

export function rowMatchesFilter({ bot }: CrewRow, filter: string): boolean {
  const wanted = filter.trim().toLowerCase();
  return bot.name.toLowerCase().includes(wanted) || bot.role.toLowerCase().includes(wanted);
}

/** Only the rows that match. What a heading counts stays true of the whole group. */
export const filterSections = (
  sections: readonly SidebarSection[],
  filter: string,
): readonly SidebarSection[] =>
  sections
    .map((section) => ({
      ...section,
      rows: section.rows.filter((row) => rowMatchesFilter(row, filter)),
    }))
    .filter((section) => section.rows.length > 0);
