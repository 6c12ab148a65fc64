import { execFile } from 'node:child_process';
import { findExecutableOnPath } from '@tovrane/acp-core/executables';

export interface GitHandoff {
  gitBranch?: string;
  headSha?: string;
}

/** Where a task has left its folder. Changes nothing there. */
export async function readGitHandoffInfo(cwd: string): Promise<GitHandoff> {
  const [gitBranch, headSha] = await Promise.all([
    runGitReadOnly(cwd, ['rev-parse', '--abbrev-ref', 'HEAD']),
    runGitReadOnly(cwd, ['rev-parse', '--short', 'HEAD']),
  ]);
  return {
    // A detached head is on no branch.
    ...(gitBranch && gitBranch !== 'HEAD' && { gitBranch }),
    ...(headSha && headSha.length >= 7 && { headSha }),
  };
}

export function runGitReadOnly(cwd: string, args: string[]): Promise<string | undefined> {
  // By its name alone, Windows would start a git.exe that lies in the repository.
  const git =
    process.platform === 'win32' ? findExecutableOnPath('git', { pathExtEnv: '.EXE' }) : 'git';
  if (!git) return Promise.resolve(undefined);
  return new Promise((resolve) => {
    execFile(
      git,
      args,
      { cwd, timeout: 2000, maxBuffer: 64 * 1024, windowsHide: true },
      (error, stdout) => resolve(error ? undefined : stdout.trim() || undefined),
    );
  });
}
