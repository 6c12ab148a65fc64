import type { CrewRow } from '../model/crewRow';
import { filterSections, rowMatchesFilter, type SidebarSection } from './sidebarSections';

/**
 * What the list consists of, without what its rows say: so a bot that goes to work or
 * writes changes its own row, and not the list around it.
 */
export type ListedCrew =
  | { bots: readonly ListedBot[]; sections: null }
  | { bots: null; sections: readonly ListedSection[] };

export interface ListedBot {
  id: string;
  name: string;
}

interface ListedSection {
  id: string;
  /** Null for the bots that are in no group. */
  name: string | null;
  /** Its heading has something to press. */
  isActive: boolean;
  /** None while it is collapsed. */
  bots: readonly ListedBot[];
}

const listedBot = ({ id, bot: { name } }: CrewRow): ListedBot => ({ id, name });

export const showsCollapsed = ({ group }: SidebarSection, filter: string) =>
  filter.trim() === '' && group?.collapsed === true;

export function listedCrew(
  rows: readonly CrewRow[],
  sections: readonly SidebarSection[] | null,
  filter: string,
): ListedCrew {
  if (!sections) {
    return {
      bots: rows.filter((row) => rowMatchesFilter(row, filter)).map(listedBot),
      sections: null,
    };
  }
  const canToggle = filter.trim() === '';
  return {
    bots: null,
    sections: filterSections(sections, filter).map((section) => ({
      id: section.id,
      name: section.group?.name ?? null,
      isActive: (canToggle && section.group !== null) || section.approvalBots.length > 0,
      bots: showsCollapsed(section, filter) ? [] : section.rows.map(listedBot),
    })),
  };
}

/**
 * Where an arrow key leads to or from a heading, which Tab cannot reach inside a list.
 * Undefined leaves the key to the list, which knows its rows only.
 */
export function stepOverHeading(
  sections: readonly ListedSection[],
  from: string,
  step: -1 | 1,
): string | undefined {
  const headings = new Set(sections.filter(({ isActive }) => isActive).map(({ id }) => id));
  const stops = sections.flatMap(({ id, bots }) => [
    ...(headings.has(id) ? [id] : []),
    ...bots.map((bot) => bot.id),
  ]);
  const here = stops.indexOf(from);
  const next = stops[here + step];
  if (here < 0 || !(headings.has(from) || (next && headings.has(next)))) return undefined;
  return next ?? from;
}
