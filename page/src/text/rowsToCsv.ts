export type Cell = string | number | boolean | null | undefined;

export const cellText = (cell: Cell) => String(cell ?? '');

/** A spreadsheet would take such a text for a formula and carry it out. */
export const withoutFormula = (cell: Cell): string =>
  typeof cell === 'string' && /^[=+\-@\t\r]/.test(cell) ? `'${cell}` : cellText(cell);

export function rowsToCsv(header: readonly string[], rows: readonly (readonly Cell[])[]): string {
  return [header, ...rows]
    .map((row) => header.map((_, column) => csvField(row[column])).join(','))
    .join('\n');
}

function csvField(cell: Cell): string {
  const text = withoutFormula(cell);
  return /[",\r\n]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
}
