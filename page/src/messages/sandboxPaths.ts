// Bots write where their files are on their own computer. People only need the name.
import { withoutDirectionMarks } from '@tovrane/shared/file-name';

/** A path in a bot's home, without the punctuation of the sentence that it stands in. */
export const SANDBOX_PATH =
  /(?<=^|[\s([{"':,;=`])\/home\/bot(?![\w-])(?:(?=\/[^\s"'<>`()[\]{}])[^\s"'<>`()[\]{}]*[^\s"'<>`()[\]{}.,:;!?])?/g;

/** The bot's home and all in it. */
const SANDBOX_PATH_PATTERN = /^\/home\/bot(?:\/|$)/;

/** Whether a path leads into the bot's home, and not out of it again. */
export const isSandboxPath = (path: string): boolean =>
  SANDBOX_PATH_PATTERN.test(path.trim()) && !/\/\.\.(?:\/|$)/.test(path.trim());

const ROOT = /^\/home\/bot(?:\/shared|\/(?:agents|groups)(?:\/[^/]+)?)?$/;
const RECORD_ID = /^c[a-z0-9]{18,}$/i;

/** The name of the file or folder; null for one that a person would not recognise. */
export function sandboxPathSegment(path: string): string | null {
  const trimmed = path.trim().replace(/\/+$/, '');
  const name = withoutDirectionMarks(trimmed.slice(trimmed.lastIndexOf('/') + 1));
  return !name || ROOT.test(trimmed) || RECORD_ID.test(name) ? null : name;
}

export const shortenSandboxPaths = (text: string, fallback: string): string =>
  text.replaceAll(SANDBOX_PATH, (path) => sandboxPathSegment(path) ?? fallback);
