// Tables and charts as texts for other programs.
import type { VisualChartBlock, VisualTableBlock } from '@tovrane/shared/visuals';
import { cellText, rowsToCsv, type Cell } from '../../text/rowsToCsv';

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
