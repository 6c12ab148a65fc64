import { execFile } from 'node:child_process';
import { promisify } from 'node:util';
import { findExecutableOnPath } from '@tovrane/acp-core/executables';

const runFile = promisify(execFile);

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

async function runGitReadOnly(cwd: string, args: string[]): Promise<string | undefined> {
  // By its name alone, Windows would start a git.exe that lies in the repository.
  const git =
    process.platform === 'win32' ? findExecutableOnPath('git', { pathExtEnv: '.EXE' }) : 'git';
  if (!git) return undefined;
  try {
    const { stdout } = await runFile(git, args, {
      cwd,
      timeout: 2000,
      maxBuffer: 64 * 1024,
      windowsHide: true,
    });
    return stdout.trim() || undefined;
  } catch {
    // Also when the task has put a file in the place of its folder.
    return undefined;
  }
}
