/*
 * Checks that a lock left behind doesn't keep a new instance out, whether or not its process id is
 * in use.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { takeInstanceLock } from './instanceLock';

// What a live holder does with a second launch is followed in journeys/signIn.test.ts.
it.each([
  ['whose process is gone', 2 ** 30],
  ['whose process id belongs to another program now', process.pid],
])('a lock is taken over from a holder %s', (_holder, pid) => {
  const folder = mkdtempSync(path.join(os.tmpdir(), 'tovrane-lock-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const left = { pid, socket: path.join(folder, 'nobody.socket') };
  writeFileSync(path.join(folder, 'instance.lock'), JSON.stringify(left));

  // The second case passes isRunning, as the id is this test's own. Only the failed hand-over,
  // after about a second of attempts, frees the lock.
  expect(takeInstanceLock(folder, () => {})).toBe(true);
});
