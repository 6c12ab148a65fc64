// Finding a program the way a terminal would.
import { accessSync, constants, statSync } from 'node:fs';
import path from 'node:path';

export type Environment = Record<string, string | undefined>;

export interface SearchOptions {
  /** Default: the process's own search path. */
  pathEnv?: string;
  /** Windows only: the endings that make a file a program. */
  pathExtEnv?: string;
  platform?: NodeJS.Platform;
  isExecutable?: (file: string) => boolean;
}

/** Windows disregards the case of a variable's name, and usually has "Path". */
export function environmentNames(
  env: Environment,
  name: string,
  platform: NodeJS.Platform = process.platform,
): string[] {
  if (platform !== 'win32') return name in env ? [name] : [];
  return Object.keys(env).filter((candidate) => candidate.toUpperCase() === name);
}

export function environmentValue(
  env: Environment,
  name: string,
  platform?: NodeJS.Platform,
): string | undefined {
  return env[environmentNames(env, name, platform)[0] ?? name];
}

/** What a search through the given environment needs of it. */
export function searchPathOf(
  env: Environment,
  platform: NodeJS.Platform = process.platform,
): Required<Pick<SearchOptions, 'pathEnv' | 'pathExtEnv'>> {
  return {
    pathEnv: environmentValue(env, 'PATH', platform) ?? '',
    pathExtEnv: environmentValue(env, 'PATHEXT', platform) || '.EXE;.CMD;.BAT;.COM',
  };
}

export function findExecutableOnPath(
  name: string,
  options: SearchOptions = {},
): string | undefined {
  const { platform = process.platform, isExecutable = defaultIsExecutable } = options;
  const own = searchPathOf(process.env);
  const { pathEnv = own.pathEnv, pathExtEnv = own.pathExtEnv } = options;
  const isWindows = platform === 'win32';
  const rules = isWindows ? path.win32 : path.posix;
  if (/[/\\]/.test(name) || rules.isAbsolute(name)) return isExecutable(name) ? name : undefined;

  const endings = isWindows ? pathExtEnv.split(';').filter(Boolean) : [''];
  return (
    pathEnv
      .split(rules.delimiter)
      // A relative folder would let the folder that is worked in bring its own programs.
      .filter((folder) => folder && (!isWindows || rules.isAbsolute(folder)))
      .flatMap((folder) => endings.map((ending) => rules.join(folder, name + ending)))
      .find(isExecutable)
  );
}

function defaultIsExecutable(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    // Folders can be "executable" too.
    return statSync(file).isFile();
  } catch {
    return false;
  }
}
