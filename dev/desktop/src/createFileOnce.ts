import { linkSync, rmSync, writeFileSync } from 'node:fs';

/** Makes a file for its owner alone. False when it is there already: nobody ever reads half of it. */
export function createFileOnce(file: string, content: string | Buffer): boolean {
  const draft = `${file}.${process.pid}`;
  writeFileSync(draft, content, { mode: 0o600 });
  try {
    linkSync(draft, file);
    return true;
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'EEXIST') return false;
    throw error;
  } finally {
    rmSync(draft, { force: true });
  }
}
