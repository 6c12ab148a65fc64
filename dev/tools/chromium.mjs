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

/** How each package manager installs it, with the rights of an administrator. */
const PACKAGE_MANAGERS = [
  ['apt-get', ['apt-get update', 'apt-get install --yes --no-install-recommends chromium']],
  ['dnf', ['dnf install --assumeyes chromium']],
  ['pacman', ['pacman -Sy --noconfirm chromium']],
  ['apk', ['apk add chromium']],
];

/** Without a screen, Electron would not start. */
export const hasScreen = () =>
  process.platform !== 'linux' || Boolean(process.env.DISPLAY || process.env.WAYLAND_DISPLAY);

export function findChromium() {
  const folders = ['', ...(process.env.PATH ?? '').split(path.delimiter)];
  return [process.env.TOVRANE_CHROMIUM, ...(PROGRAMS[process.platform] ?? [])]
    .filter(Boolean)
    .flatMap((program) => folders.map((folder) => path.join(folder, program)))
    .find((file) => path.isAbsolute(file) && existsSync(file));
}

/** Where this account may. Tells whether it is there now. */
export function installChromium() {
  const commands = installCommands();
  if (!commands || process.getuid?.() !== 0) return false;
  console.log('Installing Chromium…');
  for (const command of commands) {
    const [program, ...args] = command.split(' ');
    spawnSync(program, args, { stdio: ['ignore', 'ignore', 'inherit'] });
  }
  return findChromium() !== undefined;
}

export function chromiumRemedy() {
  const commands =
    installCommands()?.map((command) => `sudo ${command}`) ??
    {
      darwin: ['brew install --cask google-chrome'],
      win32: ['winget install Google.Chrome'],
    }[process.platform];
  return [
    'Tovrane needs Chromium or Google Chrome here.',
    ...(commands ? [`To install it: ${commands.join(' && ')}`] : []),
    'If you have one, set TOVRANE_CHROMIUM to its program.',
  ].join('\n');
}

const installCommands = () => PACKAGE_MANAGERS.find(([name]) => findOnPath(name))?.[1];

const findOnPath = (name) =>
  (process.env.PATH ?? '')
    .split(path.delimiter)
    .some((folder) => folder && existsSync(path.join(folder, name)));
