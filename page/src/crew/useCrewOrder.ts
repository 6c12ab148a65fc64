import { useMemo } from 'react';
import { useCrewRows, useCrewState } from '../live/CrewContext';
import { sidebarBotOrder, sidebarSections, splitCrew } from './dock/sidebarSections';

/** The ids of the bots from the top of the sidebar to its end. */
export function useCrewOrder(): readonly string[] {
  const rows = useCrewRows();
  const groups = useCrewState((crew) => crew.groups);
  return useMemo(() => {
    const { mainRow, pinned, rest } = splitCrew(rows);
    const listed = sidebarBotOrder(rest, sidebarSections(rest, groups, NOTHING_UNREAD));
    return [...(mainRow ? [mainRow] : []), ...pinned, ...listed].map(({ id }) => id);
  }, [rows, groups]);
}

const NOTHING_UNREAD: ReadonlyMap<string, number> = new Map();
