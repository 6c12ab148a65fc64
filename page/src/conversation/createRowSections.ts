import type { PlacedRow } from './placeRows';

/** Few enough to be drawn without a pause, and enough that a long conversation has few of them. */
const SECTION_ROWS = 8;

/** Neighbouring rows that are drawn and put away together. */
export interface RowSection {
  id: string;
  rows: readonly PlacedRow[];
}

/**
 * Divides a conversation, again and again while it grows at both ends. A row never changes its
 * section, where it would lose what somebody has opened in it, and a section stays the same object
 * while its rows do.
 */
export function createRowSections() {
  /** By the id of a row, the section that it came into. */
  const homes = new Map<string, string>();
  const isKnown = ({ row }: PlacedRow) => homes.has(row.id);
  let sections: readonly RowSection[] = [];

  return (rows: readonly PlacedRow[]): readonly RowSection[] => {
    const firstKnown = rows.findIndex(isKnown);
    const lastKnown = rows.findLastIndex(isKnown);
    /** What has come in above, or all of it at first. The section next to the rest is a full one. */
    const above = firstKnown === -1 ? rows.length : firstKnown;

    const divided = new Map<string, PlacedRow[]>();
    let current: PlacedRow[] = [];
    rows.forEach((placed, index) => {
      const { id } = placed.row;
      const home = homes.get(id);
      const begins =
        index < above
          ? (above - index) % SECTION_ROWS === 0
          : home === undefined
            ? index > lastKnown && current.length >= SECTION_ROWS
            : !divided.has(home);
      if (begins || index === 0) divided.set(home ?? id, (current = []));
      current.push(placed);
    });

    const before = new Map(sections.map((section) => [section.id, section]));
    sections = [...divided].map(([id, now]) => {
      for (const { row } of now) homes.set(row.id, id);
      const known = before.get(id);
      return known && areSame(known.rows, now) ? known : { id, rows: now };
    });
    return sections;
  };
}

const areSame = (before: readonly PlacedRow[], now: readonly PlacedRow[]) =>
  before.length === now.length &&
  before.every(
    ({ row, dayLabel, space }, index) =>
      row === now[index]!.row && dayLabel === now[index]!.dayLabel && space === now[index]!.space,
  );
