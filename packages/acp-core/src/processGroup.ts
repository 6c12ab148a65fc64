// Coding agents start programs of their own: shells, test runs, servers. Ending an
// agent means ending all of them, or they go on working with nobody watching.
import { type ChildProcess, spawn } from 'node:child_process';
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';

const KILL_GRACE_MS = 1500;
const POLL_MS = 20;

/** A program that this process has started, or one that it knows by its id alone. */
type Leader = Pick<ChildProcess, 'pid'> & Partial<Pick<ChildProcess, 'exitCode'>>;

/** Asks the program and all it started to end, and ends them when they don't. */
export async function endProcessGroup(leader: Leader): Promise<void> {
  if (process.platform === 'win32') return endWindowsTree(leader);
  if (!signalGroup(leader, 'SIGTERM')) return;
  const deadline = Date.now() + KILL_GRACE_MS;
  while (signalGroup(leader, 0)) {
    if (Date.now() >= deadline) {
      signalGroup(leader, 'SIGKILL');
      return;
    }
    await wait(POLL_MS, undefined, { ref: false });
  }
}

/**
 * False when nobody is left. The program must lead a group of its own, as those
 * started with `detached` do.
 */
export function signalGroup({ pid }: Leader, signal: NodeJS.Signals | 0): boolean {
  if (pid === undefined) return false;
  try {
    return process.kill(-pid, signal);
  } catch {
    return false;
  }
}

/** Windows has no groups, and its console programs no signal to be asked with. */
function endWindowsTree({ pid, exitCode = null }: Leader): Promise<void> {
  if (pid === undefined || exitCode !== null) return Promise.resolve();
  const taskkill = path.join(process.env['SystemRoot'] ?? 'C:\\Windows', 'System32/taskkill.exe');
  return new Promise((resolve) => {
    spawn(taskkill, ['/pid', String(pid), '/T', '/F'], { windowsHide: true })
      .once('error', () => resolve())
      .once('exit', () => resolve());
  });
}
