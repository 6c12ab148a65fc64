import { shortenSandboxPaths } from './sandboxPaths';

/** A text in one line, without the marks of its markup. */
export const plainLine = (text: string, pathLabel: string): string =>
  shortenSandboxPaths(text, pathLabel)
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
