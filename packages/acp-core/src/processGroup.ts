// Coding agents start programs of their own: shells, test runs, servers. Ending an
// agent means ending all of them, or they go on working with nobody watching.
import { type ChildProcess, spawn } from 'node:child_process';
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { listProcesses } from './processTable';

const KILL_GRACE_MS = 1500;
const POLL_MS = 20;
const TASK_VARIABLE = 'TOVRANE_TASK';

/** A program that this process has started, or one that it knows by its id alone. */
type Leader = Pick<ChildProcess, 'pid'> & Partial<Pick<ChildProcess, 'exitCode'>>;

/**
 * Goes into an agent's environment, and from there into that of all it starts: by it they are
 * found when the agent itself is gone.
 */
export const taskEnvironment = (taskId: string) => ({ [TASK_VARIABLE]: taskId });

/** Asks the program and its own group to end, and ends them when they don't. */
export async function endProcessGroup(leader: Leader): Promise<void> {
  if (process.platform === 'win32') await endWindowsTree(leader);
  else if (leader.pid !== undefined) await endGroups([leader.pid]);
}

/** The same with all that it has started, also in groups of their own, and with those known already. */
export async function endTask(
  leader: Leader,
  taskId: string,
  known: readonly number[] = [],
): Promise<void> {
  if (process.platform === 'win32') return endWindowsTree(leader);
  await endGroups([...known, ...(await findTaskGroups(leader, taskId))]);
}

/**
 * Some agents start each command in a group of its own. To be asked before the agent ends:
 * afterwards only the environment tells whose they were, and not on every system.
 */
export async function findTaskGroups({ pid }: Leader, taskId: string): Promise<number[]> {
  if (process.platform === 'win32') return [];
  const groups = new Set(pid !== undefined && signalGroup({ pid }, 0) ? [pid] : []);
  const family = new Set(groups);
  const processes = await listProcesses(`${TASK_VARIABLE}=${taskId}`).catch(() => []);
  for (let known = -1; known < family.size;) {
    known = family.size;
    for (const { id, parent, group, isMarked } of processes) {
      if (!isMarked && !family.has(parent) && !groups.has(group)) continue;
      family.add(id);
      groups.add(group);
    }
  }
  // To the system 0 and 1 mean more than one group.
  return [...groups].filter((group) => group > 1);
}

async function endGroups(groups: readonly number[]): Promise<void> {
  const signalAll = (signal: NodeJS.Signals | 0) =>
    groups.filter((pid) => signalGroup({ pid }, signal)).length > 0;
  if (!signalAll('SIGTERM')) return;
  const deadline = Date.now() + KILL_GRACE_MS;
  while (signalAll(0)) {
    if (Date.now() >= deadline) {
      signalAll('SIGKILL');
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
