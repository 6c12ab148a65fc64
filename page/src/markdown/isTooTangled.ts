const MARKS = /\n\s*\n|\n|[*_~`]+|<!--|[[\]|<>@\\]|\/home\/bot/g;
const DEEP_LIST = /^[ \t]{100,}(?:[-*+]|\d+[.)])\s/m;
/** Quotes and lists that begin within each other, on one line. */
const DEEP_NESTING = /^(?:[ \t]*(?:>|(?:[-*+]|\d{1,9}[.)])[ \t])){100}/m;

// Measured: beyond these, a text takes a second or more to be drawn.
const MOST_MARKS = 8000;
const MOST_IN_A_PARAGRAPH = 4000;
/** Blocks of code and paths come with buttons. The end of a comment is looked for in each line. */
const MARKS_OF_A_COSTLY_ONE = 10;

/**
 * Whether a text has more markup than anybody would read. Lines and marks of emphasis are
 * compared with all earlier ones of their paragraph: a page of them would freeze the window.
 */
export function isTooTangled(source: string): boolean {
  let marks = 0;
  let inParagraph = 0;
  for (const [mark] of source.replaceAll(/\r\n?/g, '\n').matchAll(MARKS)) {
    if (/^\n./s.test(mark)) {
      inParagraph = 0;
      continue;
    }
    if (/^[\n*_~]/.test(mark)) inParagraph++;
    if (mark === '<!--') inParagraph += MARKS_OF_A_COSTLY_ONE;
    if (mark !== '\n') marks += /^(?:```|~~~|\/)/.test(mark) ? MARKS_OF_A_COSTLY_ONE : 1;
    if (marks > MOST_MARKS || inParagraph > MOST_IN_A_PARAGRAPH) return true;
  }
  return (
    DEEP_LIST.test(source) ||
    DEEP_NESTING.test(source) ||
    source.split(/\s/).some(hasEndlessAddress)
  );
}

const ADDRESS = /www\.|:\/\//i;
const MOST_ADDRESSES = 1000;
/** None of these ends an address. For each, all that follow it are looked at. */
const MANY_ENDS = /(?:[!"'),.:;?_~*\]]|&[a-z]+;){300}/i;

/** Wherever an address could begin or end in a word, the rest of the word is read once more. */
function hasEndlessAddress(word: string): boolean {
  const addresses = word.split(ADDRESS).length - 1;
  return addresses > MOST_ADDRESSES || (addresses > 0 && MANY_ENDS.test(word));
}
