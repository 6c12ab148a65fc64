// Code as rows: the lines of a file with their numbers, or those of a change.
import { classifyDiffLines, type DiffLineKind } from './classifyDiffLines';
import { highlightLines, type HighlightToken } from './highlightCode';

export interface CodeRow {
  text: string;
  /** The line's number in its file. */
  number?: number;
  diff?: DiffLineKind;
}

/** The lines of a unified diff without their signs. */
export function unifiedDiffRows(diff: string): CodeRow[] {
  const lines = diff.replaceAll('\r\n', '\n').replace(/\n$/, '').split('\n');
  const kinds = classifyDiffLines(lines);
  return lines.map((line, at) => {
    const kind = kinds[at]!;
    const isSigned =
      kind === 'addition' || kind === 'deletion' || (kind === 'context' && line.startsWith(' '));
    return { text: isSigned ? line.slice(1) : line, diff: kind };
  });
}

/** As many rows as hold no more than `maxChars` together; of a first one that is longer, its beginning. */
export function fitRowsToBudget(
  rows: readonly CodeRow[],
  maxChars: number,
): { shown: readonly CodeRow[]; hidden: number } {
  let total = 0;
  const end = rows.findIndex((row) => (total += row.text.length + 1) > maxChars);
  if (end === -1) return { shown: rows, hidden: 0 };
  if (end > 0) return { shown: rows.slice(0, end), hidden: rows.length - end };
  const [first] = rows;
  return {
    shown: [{ ...first!, text: `${first!.text.slice(0, maxChars)}…` }],
    hidden: rows.length - 1,
  };
}

export function highlightCodeRows(
  rows: readonly CodeRow[],
  language: string | null,
): HighlightToken[][] {
  if (language === null) return rows.map(plainTokens);
  const coloured = (side: readonly CodeRow[]) => {
    const lines = highlightLines(
      side.map((row) => row.text),
      language,
    );
    return new Map(side.map((row, at) => [row, lines[at]!]));
  };
  if (!rows.some((row) => row.diff)) {
    const lines = coloured(rows);
    return rows.map((row) => lines.get(row)!);
  }

  // Each side by itself: a comment that only the old text has must not colour the new one.
  const isOn = (side: DiffLineKind) => (row: CodeRow) =>
    row.diff === side || row.diff === 'context';
  const before = coloured(rows.filter(isOn('deletion')));
  const after = coloured(rows.filter(isOn('addition')));
  return rows.map((row) => after.get(row) ?? before.get(row) ?? plainTokens(row));
}

const plainTokens = ({ text }: CodeRow): HighlightToken[] =>
  text ? [{ text, className: null }] : [];
