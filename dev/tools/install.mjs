// What Tovrane needs of this computer. Each command asks for it before anything else: what is missing
// is installed, or the last line says how to. Plain JavaScript on Node alone, since nothing else is
// there yet.
import './nodeVersion.mjs';
import { spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync, readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import { chromiumRemedy, findChromium, installChromium } from './chromium.mjs';

export const root = path.resolve(import.meta.dirname, '../..');

/** What nobody but the person can mend comes first: an installation takes a while. */
const NEEDS = {
  folder: {
    isMet: () => !lockedFolder(),
    remedy: () =>
      `Tovrane installs and builds into its own folder, and ${lockedFolder()} can't be written to.` +
      (process.platform === 'win32' ? '' : `\nTo make it yours: sudo chown -R "$USER" "${root}"`),
  },
  browser: { isMet: findChromium, mend: installChromium, remedy: chromiumRemedy },
  packages: {
    isMet: packagesAreInstalled,
    mend: installPackages,
    remedy: () => 'The packages could not be installed. To try again: npm ci --include=dev',
  },
};

/** Gives once everything is there, or says what would mend it and ends. */
export function need(...names) {
  for (const [name, { isMet, mend, remedy }] of Object.entries(NEEDS)) {
    if (!names.includes(name) || isMet() || mend?.()) continue;
    console.error(remedy());
    process.exit(1);
  }
}

/** One start with sudo leaves folders that only root may change, also inside of those that were there. */
const WRITTEN = [
  '',
  'node_modules',
  'page/node_modules/.vite-temp',
  'dist',
  'dist/page/assets',
  'dist/profile',
  'dist/journeys',
];

const lockedFolder = () =>
  WRITTEN.map((folder) => path.join(root, folder)).find(
    (folder) => existsSync(folder) && !isWritable(folder),
  );

function isWritable(folder) {
  try {
    accessSync(folder, constants.W_OK);
    return true;
  } catch {
    return false;
  }
}

/** npm writes it last. */
const installedList = path.join(root, 'node_modules/.package-lock.json');

function packagesAreInstalled() {
  if (!existsSync(installedList)) return false;
  const installed = packagesOf(installedList);
  return Object.entries(packagesOf(path.join(root, 'package-lock.json'))).every(
    ([folder, { version, link, optional, peer }]) =>
      !folder.includes('node_modules/') ||
      link ||
      optional ||
      peer ||
      installed[folder]?.version === version,
  );
}

const packagesOf = (lockFile) => JSON.parse(readFileSync(lockFile, 'utf8')).packages;

/** npm clears up after Ctrl+C, and whoever begins again must not meet it at that. */
const leaveToNpm = () => {};

function installPackages() {
  need('folder');
  console.log('Installing packages…');
  // After an interruption there are halves of packages, which only a new installation replaces.
  const isWhole = existsSync(installedList);
  rmSync(installedList, { force: true });
  process.on('SIGINT', leaveToNpm);
  const { status } = start('npm', [
    isWhole ? 'install' : 'ci',
    // Whoever has NODE_ENV=production would get none of the tools.
    '--include=dev',
    '--no-audit',
    '--no-fund',
    '--loglevel=error',
  ]);
  process.off('SIGINT', leaveToNpm);
  return status === 0;
}

/** Runs a program of this workspace to its end and gives up when it fails. */
export function run(command, args) {
  const { error, status } = start(command, args);
  if (error) throw error;
  if (status !== 0) process.exit(status ?? 1);
}

const start = (command, args) =>
  spawnSync(command, args, {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
