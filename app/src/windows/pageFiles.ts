// Which files of the computer a page gets.
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import type { Protocol } from 'electron';

interface PageFilesOptions {
  protocol: Pick<Protocol, 'handle'>;
  /** Holds the page and everything that belongs to it. */
  pageFolder: string;
  /** Reads a file as the platform would by itself. */
  read: (address: string) => Promise<Response>;
}

/**
 * To a page that was opened from a file, every file counts as its own: left alone, the
 * platform would let it run any script of the disk with the bridge in its hands.
 */
export function registerPageFiles({ protocol, pageFolder, read }: PageFilesOptions): void {
  protocol.handle('file', ({ url }) =>
    isPageFile(url, pageFolder) ? read(url) : Response.error(),
  );
}

export function isPageFile(address: string, pageFolder: string): boolean {
  try {
    const way = path.relative(pageFolder, fileURLToPath(address));
    return !way.startsWith('..') && !path.isAbsolute(way);
  } catch {
    // A file of another computer, or an address that hides its separators.
    return false;
  }
}
