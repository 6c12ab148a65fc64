export type Cell = string | number | boolean | null | undefined;

export const cellText = (cell: Cell) => String(cell ?? '');

/** A spreadsheet would take such a text for a formula and carry it out. */
export const withoutFormula = (text: string): string =>
  /^[=+\-@\t\r]/.test(text) ? `'${text}` : text;

const guarded = (cell: Cell) => (typeof cell === 'string' ? withoutFormula(cell) : cellText(cell));

export const rowsToCsv = (header: readonly string[], rows: readonly (readonly Cell[])[]): string =>
  csvText([header, ...rows].map((row) => header.map((_, column) => guarded(row[column]))));

/** The texts as they are. */
export const csvText = (rows: readonly (readonly string[])[]): string =>
  rows.map((row) => row.map(csvField).join(',')).join('\n');

const csvField = (text: string) =>
  /[",\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
