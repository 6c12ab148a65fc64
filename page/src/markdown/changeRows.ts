import type { CodeRow } from './codeRows';
import { pairLines } from './pairLines';

const CONTEXT_LINES = 3;
/** What is longer is compared in parts, and a part that is longer still counts as replaced. */
const MAX_COMPARISONS = 1_000_000;

/** The lines that differ between two texts, with a few around them. */
export function changeRows(oldText: string, newText: string): CodeRow[] {
  const rows = compare(linesOf(oldText), linesOf(newText), replaceInParts);
  // What stands behind the last line feed is no line, unless it is all that differs.
  if (rows.at(-1)?.text === '' && rows.slice(0, -1).some(isChange)) rows.pop();
  const isNear = rows.map((_, at) =>
    rows.slice(Math.max(0, at - CONTEXT_LINES), at + CONTEXT_LINES + 1).some(isChange),
  );
  return rows.flatMap((row, at): CodeRow[] => {
    if (isNear[at]) return [row];
    return isNear[at - 1] === false ? [] : [{ text: '⋯', diff: 'hunk' }];
  });
}

const isChange = ({ diff }: CodeRow) => diff !== 'context';

const linesOf = (text: string): string[] => (text ? text.split('\n') : []);

const rowsOf = (lines: readonly string[], diff: CodeRow['diff']): CodeRow[] =>
  lines.map((text) => ({ text, diff }));

type Lines = readonly string[];

function compare(before: Lines, after: Lines, change: typeof replace): CodeRow[] {
  const shorter = Math.min(before.length, after.length);
  let start = 0;
  while (start < shorter && before[start] === after[start]) start += 1;
  let end = 0;
  while (end < shorter - start && before.at(-1 - end) === after.at(-1 - end)) end += 1;
  const middle = <Line>(lines: readonly Line[]) => lines.slice(start, lines.length - end);
  return [
    ...rowsOf(before.slice(0, start), 'context'),
    ...change(middle(before), middle(after)),
    ...rowsOf(before.slice(before.length - end), 'context'),
  ];
}

const isTooLong = (before: Lines, after: Lines) => before.length * after.length > MAX_COMPARISONS;

/** Divides what is too long at lines that can be taken for no others. */
function replaceInParts(before: Lines, after: Lines): CodeRow[] {
  if (!isTooLong(before, after)) return replace(before, after);
  const parts = [{ old: 0, now: 0 }, ...pairLines(before, after)];
  return parts.flatMap(({ old, now }, index) => {
    const next = parts[index + 1];
    return compare(before.slice(old, next?.old), after.slice(now, next?.now), replace);
  });
}

/** Keeps as many lines as both have in the same order. */
function replace(before: Lines, after: Lines): CodeRow[] {
  if (isTooLong(before, after)) {
    return [...rowsOf(before, 'deletion'), ...rowsOf(after, 'addition')];
  }
  const width = after.length + 1;
  /** How many lines can be kept from a line of each on. */
  const kept = new Uint32Array((before.length + 1) * width);
  for (let old = before.length - 1; old >= 0; old -= 1) {
    for (let now = after.length - 1; now >= 0; now -= 1) {
      const at = old * width + now;
      kept[at] =
        before[old] === after[now]
          ? kept[at + width + 1]! + 1
          : Math.max(kept[at + width]!, kept[at + 1]!);
    }
  }
  const rows: CodeRow[] = [];
  let old = 0;
  let now = 0;
  while (old < before.length && now < after.length) {
    const at = old * width + now;
    if (before[old] === after[now]) {
      rows.push({ text: before[old]!, diff: 'context' });
      old += 1;
      now += 1;
    } else if (kept[at + width]! >= kept[at + 1]!) {
      rows.push({ text: before[old]!, diff: 'deletion' });
      old += 1;
    } else {
      rows.push({ text: after[now]!, diff: 'addition' });
      now += 1;
    }
  }
  return [
    ...rows,
    ...rowsOf(before.slice(old), 'deletion'),
    ...rowsOf(after.slice(now), 'addition'),
  ];
}
