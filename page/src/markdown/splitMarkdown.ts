/** Drawn in about a tenth of a second. */
const PIECE_CHARS = 8000;

const FENCE = /^ {0,3}(`{3,}|~{3,})/;
/** Where a link that is written as a name leads to: each piece needs to know it. */
const LINK_TARGETS = /^ {0,3}\[[^\]^\n][^\]\n]*\]:[ \t]*\S.*$/gm;

/**
 * A long text in pieces that can be drawn one after the other. It is cut between paragraphs, and
 * never within code.
 */
export function splitMarkdown(source: string): string[] {
  const pieces: string[] = [];
  let piece = '';
  let fence = '';
  let isBetween = false;
  for (const line of source.split(/(?<=\n)/)) {
    if (isBetween && piece.length > PIECE_CHARS && /^\S/.test(line)) {
      pieces.push(piece);
      piece = '';
    }
    piece += line;
    const [, mark = ''] = FENCE.exec(line) ?? [];
    if (!fence) fence = mark;
    else if (mark.startsWith(fence)) fence = '';
    isBetween = !fence && line.trim() === '';
  }
  pieces.push(piece);
  const targets = pieces.length > 1 ? (source.match(LINK_TARGETS) ?? []).join('\n') : '';
  return targets ? pieces.map((text) => `${text}\n\n${targets}`) : pieces;
}
