export type DiffLineKind = 'hunk' | 'addition' | 'deletion' | 'header' | 'context';

const HUNK = /^@@ -\d+(?:,(\d+))? \+\d+(?:,(\d+))? @@/;
const HEADER =
  /^(?:diff |index |--- |\+\+\+ |Index: |new file mode |deleted file mode |similarity index |rename from |rename to |={3,}$)/;

const kindBySign: Readonly<Record<string, DiffLineKind>> = {
  '+': 'addition',
  '-': 'deletion',
  '\\': 'header',
};
const kindOf = (line: string) => kindBySign[line.charAt(0)] ?? 'context';

/** Counts the lines that each hunk announces: inside it, `--- x` is a deleted `-- x`. */
export function classifyDiffLines(lines: readonly string[]): DiffLineKind[] {
  let oldLinesLeft = 0;
  let newLinesLeft = 0;
  let mayBeHeader = true;

  return lines.map((line) => {
    if (line.startsWith('@@')) {
      const counts = HUNK.exec(line);
      oldLinesLeft = counts ? Number(counts[1] ?? 1) : 0;
      newLinesLeft = counts ? Number(counts[2] ?? 1) : 0;
      mayBeHeader = counts !== null;
      return 'hunk';
    }

    if (oldLinesLeft > 0 || newLinesLeft > 0) {
      const kind = kindOf(line);
      if (kind === 'addition' || kind === 'context') newLinesLeft--;
      if (kind === 'deletion' || kind === 'context') oldLinesLeft--;
      return kind;
    }

    if (line.startsWith('diff ')) mayBeHeader = true;
    return mayBeHeader && HEADER.test(line) ? 'header' : kindOf(line);
  });
}
