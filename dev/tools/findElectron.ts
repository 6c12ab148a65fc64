// Electron's program, for who has a screen.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import path from 'node:path';
import { downloadArtifact } from '@electron/get';
import { hasScreen } from './chromium.mjs';
import { ownRuntime } from './macRuntime';

const electron = path.resolve(import.meta.dirname, '../../node_modules/electron');

/** Fetched when it isn't there yet; undefined where it can't be had. `folder` is for what it becomes on macOS. */
export async function findElectron(folder: string): Promise<string | undefined> {
  if (!hasScreen()) return undefined;
  if (!program()) await fetchProgram();
  const found = program();
  if (!found || process.platform !== 'darwin') return found;
  try {
    return ownRuntime(found, path.join(folder, version()));
  } catch (error) {
    console.warn('The browser may return to the application of another clone.', error);
    return found;
  }
}

function program(): string | undefined {
  const named = path.join(electron, 'path.txt');
  if (!existsSync(named)) return undefined;
  const file = path.join(electron, 'dist', readFileSync(named, 'utf8'));
  return existsSync(file) ? file : undefined;
}

const version = (): string =>
  JSON.parse(readFileSync(path.join(electron, 'package.json'), 'utf8')).version;

/** Over what was told before, where that can be seen. */
const tell = (text: string) => process.stdout.write(process.stdout.isTTY ? `\r${text}` : '');

/** More than 100 MB, once for each computer. */
async function fetchProgram(): Promise<void> {
  console.log('Fetching Electron…');
  try {
    await downloadArtifact({
      version: version(),
      artifactName: 'electron',
      platform: process.platform,
      arch: process.arch,
      checksums: createRequire(import.meta.url)(path.join(electron, 'checksums.json')),
      downloadOptions: {
        quiet: true,
        getProgressCallback: async ({ percent }: { percent: number }) =>
          void tell(`${Math.round(percent * 100)} %`),
      },
    });
    tell('');
    // Unpacks what has been fetched.
    const { status, stderr } = spawnSync(process.execPath, [path.join(electron, 'install.js')]);
    if (status !== 0) throw new Error(String(stderr));
  } catch (error) {
    // Of a failed connection the error itself says only that.
    const [reason] = String((error as Error).cause ?? error).split('\n');
    console.log(`Electron could not be fetched, so Chromium shows Tovrane. ${reason}`);
  }
}
