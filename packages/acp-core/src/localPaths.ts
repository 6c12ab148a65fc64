// Agents name files whole, in titles as well as in failures. Where they lie on this computer
// stays here.
import { homedir } from 'node:os';
import path from 'node:path';
import { relativizeReportedPath } from './reportBounds';

const NAME = String.raw`[\p{L}\p{N}_.@~+-]`;
/** The end of a sentence is none of a name. */
const NAME_GOES_ON = String.raw`(?![\p{L}\p{N}_@~+-]|\.[\p{L}\p{N}_])`;
const FLAGS = process.platform === 'linux' ? 'gu' : 'giu';

const STACK_LINES = /^[ \t]+at .*(?:\n|$)/gm;

/** An agent's failure as it may be told: what it says, and not where in its code it happened. */
export const failureText = (cwd: string, text: string): string =>
  withoutLocalPaths(cwd, text.replace(STACK_LINES, '')).trim();

/** Of a path among the locations is told what a report tells; of others not where the folder lies. */
export function withoutLocalPaths(
  cwd: string,
  text: string,
  locations: readonly string[] = [],
): string {
  const named = locations.filter((location) => path.isAbsolute(location));
  let told = text;
  for (const location of named.toSorted((one, other) => other.length - one.length)) {
    const isWhole = String.raw`${NAME_GOES_ON}(?![\\/]+${NAME})`;
    told = replacePath(told, location, isWhole, relativizeReportedPath(cwd, location));
  }
  told = replacePath(told, cwd, String.raw`[\\/]+(?=[^\s\\/'"])`, '');
  told = replacePath(told, cwd, NAME_GOES_ON, '.');
  return replacePath(told, homedir(), NAME_GOES_ON, '~');
}

function replacePath(text: string, whole: string, end: string, replacement: string): string {
  const names = whole.split(/[\\/]+/).filter(Boolean);
  if (names.length === 0) return text;
  const start = /^\w:$/.test(names[0]!) ? '' : String.raw`[\\/]`;
  const escaped = names.map((name) => name.replace(/[$()*+.?[\\\]^{|}]/g, String.raw`\$&`));
  // Further in, it is another path: that of a backup, for example.
  const pattern = String.raw`(?<![\\/]${NAME}+)${start}${escaped.join(String.raw`[\\/]+`)}${end}`;
  return text.replace(new RegExp(pattern, FLAGS), () => replacement);
}
