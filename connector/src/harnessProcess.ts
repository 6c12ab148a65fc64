// Starts and ends coding agents, with everything they have started.
import type { ChildProcess, ChildProcessWithoutNullStreams } from 'node:child_process';
import spawn from 'cross-spawn';
import {
  type Environment,
  findExecutableOnPath,
  searchPathOf,
} from '@tovrane/acp-core/executables';
import { endProcessGroup } from '@tovrane/acp-core/processGroup';

const running = new Set<ChildProcess>();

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
  // Whoever has too many files open gets a child without pipes, and the reason as an event.
  if (!child.stdout) {
    child.on('error', () => {});
    throw new Error('too many files are open');
  }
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
