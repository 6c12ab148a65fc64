const MARKS = /\n\s*\n|[*_~`[\]|<@]+/g;

// Measured: beyond these, a text takes a second or more to be drawn.
const MOST_MARKS = 8000;
const MOST_EMPHASIS_IN_A_PARAGRAPH = 2000;
/** A block of code, with its buttons, costs as much as many words. */
const MARKS_OF_A_FENCE = 10;

/**
 * Whether a text has more markup than anybody would read. Each mark of emphasis is
 * compared with all open ones of its paragraph: a page of them would freeze the window.
 */
export function isTooTangled(source: string): boolean {
  let marks = 0;
  let emphasis = 0;
  for (const [mark] of source.matchAll(MARKS)) {
    if (mark.startsWith('\n')) {
      emphasis = 0;
      continue;
    }
    marks += /^(?:```|~~~)/.test(mark) ? MARKS_OF_A_FENCE : 1;
    if (/[*_~]/.test(mark)) emphasis++;
    if (marks > MOST_MARKS || emphasis > MOST_EMPHASIS_IN_A_PARAGRAPH) return true;
  }
  return false;
}
