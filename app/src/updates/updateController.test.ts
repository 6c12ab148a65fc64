/*
 * Drives the update controller through a fake updater, with no network, real timers or browser.
 * Each test builds its own fixture, sends updater events in order, and compares the resulting
 * state, the two updater flags, or a log of the calls that went out. Checks stay pending until a
 * test finishes them, and timers run only when a test calls them. The last table covers the
 * download address, which needs no controller.
 */
import { describe, expect, it } from 'vitest';
import { createUpdateController, downloadPageUrl } from './updateController';
import type { UpdaterEvent } from './updateState';

function createUpdates(canInstall: boolean, mayInstallAtQuit?: boolean) {
  const listeners = new Map<UpdaterEvent, (value: unknown) => void>();
  const calls: unknown[] = [];
  const timers: [number, () => void][] = [];
  // Does nothing until a check begins; each check then puts the resolver of its own promise here.
  let finishCheck = () => {};
  // Both flags start as true, so an assertion that finds false proves that the controller wrote
  // it.
  const updater = {
    autoDownload: true,
    autoInstallOnAppQuit: true,
    on: (event: UpdaterEvent, listener: (value: unknown) => void) =>
      void listeners.set(event, listener),
    checkForUpdates() {
      calls.push('check');
      return new Promise<void>((resolve) => (finishCheck = resolve));
    },
    quitAndInstall: (...values: boolean[]) => void calls.push(['install', ...values]),
  };
  // Stands in for both timer functions and runs nothing itself, so the recorded order is the order
  // in which the controller asked for them.
  const addTimer = (run: () => void, delay: number) => timers.push([delay, run]);
  const controller = createUpdateController({
    updater,
    canInstall,
    mayInstallAtQuit,
    downloadPageUrl: 'https://download.example/',
    openExternal: async (url) => void calls.push(url),
    setTimeout: addTimer,
    setInterval: addTimer,
  });
  return {
    controller,
    updater,
    calls,
    timers,
    emit: (event: UpdaterEvent, value?: unknown) => listeners.get(event)?.(value),
    // Looks the variable up when called. Handing out its value here would give tests the initial
    // empty function, since they destructure before any check starts.
    finishCheck: () => finishCheck(),
  };
}

const found: [UpdaterEvent, unknown] = ['update-available', { version: '2.0.0' }];
const progress = (percent: number): [UpdaterEvent, unknown] => ['download-progress', { percent }];
const downloaded: [UpdaterEvent, unknown] = ['update-downloaded', {}];
const nothingNew: [UpdaterEvent, unknown] = ['update-not-available', {}];
const failed: [UpdaterEvent, unknown] = ['error', new Error('offline')];
const ready = { status: 'ready', version: '2.0.0' };
const available = { status: 'available', version: '2.0.0' };
const downloading = (percent: number) => ({ status: 'downloading', version: '2.0.0', percent });

// Each row gives the events in order and the state left after the last one. A percentage is
// rounded, so 33.5 becomes 34, and finding a release again starts over at 0. Once a release is
// ready, a newer version, progress, "not available" or an error leaves it as it is.
describe('what is on offer', () => {
  it.each([
    ['a download', true, [found, progress(33.5)], downloading(34)],
    ['a download found again', true, [found, progress(50), found], downloading(0)],
    ['a failed download', true, [found, failed], { status: 'idle' }],
    ['a finished download', true, [found, downloaded], ready],
    [
      'a finished download, whatever follows',
      true,
      [
        found,
        downloaded,
        ['update-available', { version: '3.0.0' }],
        progress(5),
        nothingNew,
        failed,
      ],
      ready,
    ],
    [
      'a release without a version',
      true,
      [['update-available', {}], downloaded],
      { status: 'idle' },
    ],
    ['a release to fetch by hand', false, [found, failed], available],
    ['a release that was withdrawn', false, [found, nothingNew], { status: 'idle' }],
  ] as [string, boolean, [UpdaterEvent, unknown][], unknown][])(
    'is right after %s',
    (_what, canInstall, events, state) => {
      const { controller, emit, updater } = createUpdates(canInstall);
      for (const [event, value] of events) emit(event, value);
      expect(controller.state()).toEqual(state);
      expect(updater).toMatchObject({ autoDownload: canInstall, autoInstallOnAppQuit: canInstall });
    },
  );
});

it('leaves a downloaded release to its button where quitting must not install it', () => {
  const { updater } = createUpdates(true, false);
  expect(updater).toMatchObject({ autoDownload: true, autoInstallOnAppQuit: false });
});

describe('the person installs', () => {
  it.each([
    ['nothing', true, [], { status: 'nothing' }, []],
    [
      'a waiting release',
      true,
      [found, downloaded],
      { status: 'restarting' },
      [['install', true, true]],
    ],
    ['from the download page', false, [found], { status: 'opened' }, ['https://download.example/']],
  ] as [string, boolean, [UpdaterEvent, unknown][], unknown, unknown[]][])(
    '%s',
    async (_what, canInstall, events, answer, calls) => {
      const updates = createUpdates(canInstall);
      for (const [event, value] of events) updates.emit(event, value);
      expect(await updates.controller.install()).toEqual(answer);
      expect(updates.calls).toEqual(calls);
    },
  );
});

// Both timers fire while the first check is pending, so the log holds one check instead of two.
it('checks soon after the start and every four hours, one check at a time', async () => {
  const { controller, timers, calls, finishCheck } = createUpdates(true);
  controller.start();
  expect(timers.map(([delay]) => delay)).toEqual([10_000, 14_400_000]);
  for (const [, run] of timers) run();
  expect(calls).toEqual(['check']);
  finishCheck();
  // Resolving the promise isn't enough: the controller lowers its flag in a later microtask.
  // Without this wait the next check would still count as overlapping and be skipped.
  await new Promise(setImmediate);
  timers[1]![1]();
  expect(calls).toEqual(['check', 'check']);
});

it.each([
  ['darwin', 'arm64', 'mac-arm64'],
  ['darwin', 'x64', 'mac-intel'],
  ['linux', 'arm64', 'linux'],
  ['win32', 'x64', 'windows'],
])('finds the download page of %s on %s', (platform, arch, installer) => {
  const url = new URL(downloadPageUrl('cloud', platform, arch));
  expect(url.protocol).toBe('https:');
  // The whole path is compared, so the base address in the releases file has to end in "/desktop"
  // without a trailing slash.
  expect(url.pathname).toBe(`/desktop/cloud/${installer}`);
});
