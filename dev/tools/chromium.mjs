// The Chromium that shows the application where Electron isn't to be had, and
// that every journey runs in. Plain JavaScript, since a fresh clone needs it.
import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import path from 'node:path';

const PROGRAMS = {
  linux: ['chromium', 'google-chrome', 'google-chrome-stable', 'chromium-browser'],
  darwin: ['Chromium', 'Google Chrome'].map(
    (name) => `/Applications/${name}.app/Contents/MacOS/${name}`,
  ),
  win32: ['ProgramFiles', 'ProgramFiles(x86)', 'LocalAppData'].map((folder) =>
    path.join(process.env[folder] ?? '', 'Google/Chrome/Application/chrome.exe'),
  ),
};

/** How each package manager installs it. */
const PACKAGE_MANAGERS = [
  ['apt-get', [['update'], ['install', '--yes', '--no-install-recommends', 'chromium']]],
  ['dnf', [['install', '--assumeyes', 'chromium']]],
  ['pacman', [['-Sy', '--noconfirm', 'chromium']]],
  ['apk', [['add', 'chromium']]],
];

export function findChromium() {
  const folders = ['', ...(process.env.PATH ?? '').split(path.delimiter)];
  return [process.env.TOVRANE_CHROMIUM, ...(PROGRAMS[process.platform] ?? [])]
    .filter(Boolean)
    .flatMap((program) => folders.map((folder) => path.join(folder, program)))
    .find((file) => path.isAbsolute(file) && existsSync(file));
}

/** Finds it, or installs it where this account may; else says what is missing and ends. */
export function requireChromium() {
  const found = findChromium() ?? installChromium();
  if (found) return found;
  console.error(
    'Tovrane needs Chromium or Google Chrome here. Install one, or set TOVRANE_CHROMIUM to its program.',
  );
  process.exit(1);
}

function installChromium() {
  const manager = PACKAGE_MANAGERS.find(([name]) => findOnPath(name));
  if (!manager || process.getuid?.() !== 0) return undefined;
  console.log('Installing Chromium…');
  const [program, steps] = manager;
  for (const args of steps) spawnSync(program, args, { stdio: ['ignore', 'ignore', 'inherit'] });
  return findChromium();
}

const findOnPath = (name) =>
  (process.env.PATH ?? '')
    .split(path.delimiter)
    .some((folder) => folder && existsSync(path.join(folder, name)));
