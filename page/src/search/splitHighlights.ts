interface ExcerptPiece {
  text: string;
  isMatch: boolean;
}

/** An excerpt marks what matched, <<like this>>. */
export function splitHighlights(excerpt: string): ExcerptPiece[] {
  const pieces: ExcerptPiece[] = [];
  let at = 0;
  while (at < excerpt.length) {
    const start = excerpt.indexOf('<<', at);
    const end = start < 0 ? -1 : excerpt.indexOf('>>', start + 2);
    if (end < 0) {
      pieces.push({ text: excerpt.slice(at), isMatch: false });
      break;
    }
    if (start > at) pieces.push({ text: excerpt.slice(at, start), isMatch: false });
    pieces.push({ text: excerpt.slice(start + 2, end), isMatch: true });
    at = end + 2;
  }
  return pieces;
}
