// Tables and charts as texts for other programs.
import type { VisualCell, VisualChartBlock, VisualTableBlock } from '@tovrane/shared/visuals';

type Cell = VisualCell | undefined;

const cellText = (cell: Cell) => String(cell ?? '');

export function rowsToCsv(header: readonly string[], rows: readonly (readonly Cell[])[]): string {
  return [header, ...rows]
    .map((row) => header.map((_, column) => csvField(row[column])).join(','))
    .join('\n');
}

function csvField(cell: Cell): string {
  const text = cellText(cell);
  // A spreadsheet would take such a text for a formula and carry it out.
  const safe = typeof cell === 'string' && /^[=+\-@\t\r]/.test(text) ? `'${text}` : text;
  return /[",\r\n]/.test(safe) ? `"${safe.replaceAll('"', '""')}"` : safe;
}

export const chartToCsv = ({ x, series }: VisualChartBlock, categoryLabel: string): string =>
  rowsToCsv(
    [categoryLabel, ...series.map(({ name }) => name)],
    x.map((category, index) => [category, ...series.map(({ y }) => y[index])]),
  );

const ALIGNMENTS = { l: '---', c: ':---:', r: '---:' };

export function tableToMarkdown({ cols, rows, align }: VisualTableBlock): string {
  return [
    markdownLine(cols.map(markdownCell)),
    markdownLine(cols.map((_, column) => ALIGNMENTS[align?.[column] ?? 'l'])),
    ...rows.map((row) => markdownLine(cols.map((_, column) => markdownCell(row[column])))),
  ].join('\n');
}

const markdownLine = (cells: readonly string[]) => `| ${cells.join(' | ')} |`;

const markdownCell = (cell: Cell) =>
  cellText(cell)
    // A backslash before a bar would make it the end of the cell again.
    .replace(/(\\*)\|/g, String.raw`$1$1\|`)
    .replace(/\r\n?|\n/g, ' ');
