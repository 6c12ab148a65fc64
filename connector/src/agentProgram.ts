// What to start for an agent that is known by its name.
import { spawnSync } from 'node:child_process';
import { closeSync, openSync, readSync } from 'node:fs';
import path from 'node:path';
import {
  type Environment,
  findExecutableOnPath,
  searchPathOf,
} from '@tovrane/acp-core/executables';
import { compareSemverDesc } from '@tovrane/acp-core/compareSemverDesc';

/** Where an agent works, and what it finds there. */
export interface Place {
  cwd: string;
  env: Environment;
}

/** The program, with what stands before the agent's own arguments. */
export function agentProgram(command: string, place: Place): [string, ...string[]] {
  const found = findExecutableOnPath(command, searchPathOf(place.env));
  if (process.platform === 'win32') {
    // By its name alone, Windows would start a program that lies in the repository.
    if (!found) throw new Error(`${command} is not on the search path`);
    return [found];
  }
  const options = found && nodeOptionsOf(found);
  const node = options && newerNodeBeside(found, place);
  return node ? [node, ...options, found] : [command];
}

/** Undefined for what isn't a script that leaves it to the search path which Node runs it. */
function nodeOptionsOf(program: string): string[] | undefined {
  const [, node, options = ''] =
    /^#! ?\S*\/env (?:-S )?(node)( .*)?\n/.exec(beginningOf(program)) ?? [];
  return node ? options.split(' ').filter(Boolean) : undefined;
}

function beginningOf(program: string): string {
  const start = Buffer.alloc(200);
  try {
    const file = openSync(program, 'r');
    readSync(file, start);
    closeSync(file);
  } catch {
    // Some programs may be run, but not read.
  }
  return start.toString('latin1');
}

/**
 * A version manager keeps an agent beside the Node that it was installed with, and the person's own
 * may be too old for it. The agent's search path stays as it is: what it starts there are their tools.
 */
function newerNodeBeside(program: string, place: Place): string | undefined {
  const search = searchPathOf(place.env);
  const own = findExecutableOnPath('node', search);
  const beside = findExecutableOnPath('node', { ...search, pathEnv: path.dirname(program) });
  if (!own || !beside || own === beside) return undefined;
  return compareSemverDesc(versionOf(own, place), versionOf(beside, place)) > 0
    ? beside
    : undefined;
}

/** Asked where the agent will work: a version manager's "node" is another one in each folder. */
function versionOf(node: string, { cwd, env }: Place): string {
  const limits = { timeout: 2000, killSignal: 'SIGKILL' } as const;
  const { stdout } = spawnSync(node, ['--version'], { cwd, env, encoding: 'utf8', ...limits });
  // Some greet first.
  return /^v\d.*/m.exec(stdout ?? '')?.[0] ?? '';
}
