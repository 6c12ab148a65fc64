import { shortenSandboxPaths } from './sandboxPaths';

/** More than anybody sees of it. Marks without an end are searched for to the last letter, each anew. */
const LONGEST = 2000;

/**
 * Code, which keeps what would be marks elsewhere, then stressed words, then links. Behind a word, stars
 * and brackets are code, too: "2**10" must not become "210". An address may have brackets of its own.
 */
const MARKED =
  /(`+)([^`]+)\1|(?<![*\w])(\*{1,3})(?=[^\s*])(.+?)(?<=[^\s*([{])\3(?!\*|\d|(?<!\*\*)\w)|(?<!\w)!?\[([^\]]+)\]\((?:\([^()\n]*\)|[^()\n])*\)/gs;

const withoutMarks = (text: string): string =>
  text.replace(
    MARKED,
    (_marked, _ticks, code?: string, _stars?: string, stressed?: string, link?: string) =>
      code ?? withoutMarks(stressed ?? link ?? ''),
  );

/** How a text begins, in one line and without the marks of its markup. */
export const plainLine = (text: string, pathLabel: string): string =>
  withoutMarks(
    shortenSandboxPaths(text.slice(0, LONGEST), pathLabel)
      // A line that begins or ends a block of code.
      .replace(/^ *```[^`\n]*$/gm, '')
      .replace(/^ *(?:> ?)+/gm, '')
      .replace(/^#{1,6}\s+/gm, ''),
  )
    .replace(/\s+/g, ' ')
    .trim();
