// Starts coding agents, and sees to it that none outlives the connector.
import type { ChildProcess, ChildProcessWithoutNullStreams } from 'node:child_process';
import spawn from 'cross-spawn';
import {
  type Environment,
  findExecutableOnPath,
  searchPathOf,
} from '@tovrane/acp-core/executables';
import { endProcessGroup, signalGroup } from '@tovrane/acp-core/processGroup';

const running = new Set<ChildProcess>();
const LAST_GRACE_MS = 100;

export function startHarness(
  command: string,
  args: readonly string[],
  { cwd, env }: { cwd: string; env: Environment },
): ChildProcessWithoutNullStreams {
  const isWindows = process.platform === 'win32';
  // By its name alone, Windows would start a program that lies in the repository.
  const program = isWindows ? findExecutableOnPath(command, searchPathOf(env)) : command;
  if (!program) throw new Error(`${command} is not on the search path`);
  const child = spawn(program, args, {
    cwd,
    env,
    // A group of its own, to end with it whatever it has started.
    detached: !isWindows,
    windowsHide: true,
  }) as ChildProcessWithoutNullStreams;
  running.add(child);
  return child;
}

export async function endHarness(child: ChildProcess): Promise<void> {
  await endProcessGroup(child);
  running.delete(child);
}

export async function endHarnesses(): Promise<void> {
  await Promise.all([...running].map(endHarness));
}

/** For the very end of the process, which can't wait any more. */
export function killHarnesses(): void {
  let left = [...running].filter((child) => signalGroup(child, 'SIGTERM'));
  const deadline = Date.now() + LAST_GRACE_MS;
  while (left.length > 0 && Date.now() < deadline) {
    left = left.filter((child) => signalGroup(child, 0));
  }
  for (const child of left) signalGroup(child, 'SIGKILL');
}
