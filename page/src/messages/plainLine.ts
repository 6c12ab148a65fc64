import { shortenSandboxPaths } from './sandboxPaths';

/** More than anybody sees of it. Marks without an end are searched for to the last letter, each anew. */
const LONGEST = 2000;

/** How a text begins, in one line and without the marks of its markup. */
export const plainLine = (text: string, pathLabel: string): string =>
  shortenSandboxPaths(text.slice(0, LONGEST), pathLabel)
    // A line that begins or ends a block of code.
    .replace(/^ *```[^`\n]*$/gm, '')
    .replace(/^ *(?:> ?)+/gm, '')
    .replace(/^#{1,6}\s+/gm, '')
    .replace(/\*\*(?=\S)(.+?)(?<=\S)\*\*/gs, '$1')
    // Behind a word it is code. An address may have brackets of its own.
    .replace(/(?<!\w)!?\[([^\]]+)\]\((?:\([^()\n]*\)|[^()\n])*\)/g, '$1')
    .replace(/(`+)([^`]+)\1/g, '$2')
    .replace(/\s+/g, ' ')
    .trim();
