import type { SidebarSection } from './sidebarSections';

interface Stop {
  key: string;
  isHeading: boolean;
}

export const headingKey = ({ id }: SidebarSection) => `${id}:heading`;

/** What the arrow keys pass on their way down: rows, and headings with something to press. */
export const listStops = (sections: readonly SidebarSection[], isFiltering: boolean): Stop[] =>
  sections.flatMap((section) => {
    const canToggle = section.group !== null && !isFiltering;
    const isCollapsed = !isFiltering && section.group?.collapsed === true;
    return [
      ...(canToggle || section.approvalBots.length > 0
        ? [{ key: headingKey(section), isHeading: true }]
        : []),
      ...(isCollapsed ? [] : section.rows.map(({ id }) => ({ key: id, isHeading: false }))),
    ];
  });

/**
 * Where an arrow key leads to or from a heading, which Tab cannot reach inside a list.
 * Undefined leaves the key to the list, which knows its rows only.
 */
export function stepOverHeading(stops: readonly Stop[], from: string, step: -1 | 1) {
  const index = stops.findIndex(({ key }) => key === from);
  const here = stops[index];
  const next = stops[index + step];
  if (!here?.isHeading && !next?.isHeading) return undefined;
  return (next ?? here)?.key;
}
