// A copy of Electron for this clone alone, on macOS.
import { execFileSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { constants, cpSync, existsSync, renameSync, rmSync } from 'node:fs';
import path from 'node:path';

/**
 * The system opens a link with whichever application has a certain identity, and every Electron
 * has the same: the browser would return to another clone's application.
 */
export function ownRuntime(electron: string, folder: string): string {
  const shared = path.resolve(electron, '../../..');
  const own = path.join(folder, 'Tovrane Dev.app');
  if (!existsSync(own)) {
    const draft = path.join(folder, 'draft.app');
    rmSync(draft, { recursive: true, force: true });
    cpSync(shared, draft, {
      recursive: true,
      verbatimSymlinks: true,
      mode: constants.COPYFILE_FICLONE,
    });
    const identity = `com.tovrane.development.${createHash('sha256').update(own).digest('hex').slice(0, 8)}`;
    const description = path.join(draft, 'Contents/Info.plist');
    execFileSync('plutil', ['-replace', 'CFBundleIdentifier', '-string', identity, description]);
    // What was changed no longer fits its signature.
    execFileSync('codesign', ['--force', '--sign', '-', draft], { stdio: 'ignore' });
    renameSync(draft, own);
  }
  return path.join(own, path.relative(shared, electron));
}
