import { execFile } from 'node:child_process';
import { readFile } from 'node:fs/promises';
import { promisify } from 'node:util';

const run = promisify(execFile);

/** Of the fields that follow the program's name in Linux's status of a process. */
const START_TIME_FIELD = 20;

/**
 * When a process was started, and by which command: sooner or later the system gives its
 * number to another one. Undefined when there is none, or nobody can tell.
 */
export async function processMark(processId: number): Promise<string | undefined> {
  try {
    return (await readMark(processId)).trim() || undefined;
  } catch {
    return undefined;
  }
}

async function readMark(processId: number): Promise<string> {
  if (process.platform === 'linux') {
    const read = (name: string) => readFile(`/proc/${processId}/${name}`, 'utf8');
    const [status, command] = await Promise.all([read('stat'), read('cmdline')]);
    // The name stands in brackets, and may hold brackets and blanks itself.
    const fields = status.slice(status.lastIndexOf(')')).split(' ');
    return `${fields[START_TIME_FIELD]} ${command}`;
  }
  const { stdout } =
    process.platform === 'win32'
      ? await run('powershell.exe', ['-NoProfile', '-Command', windowsQuery(processId)], {
          windowsHide: true,
        })
      : await run('ps', ['-ww', '-o', 'lstart=', '-o', 'command=', '-p', String(processId)], {
          env: { PATH: '/usr/bin:/bin', LC_ALL: 'C', TZ: 'UTC' },
        });
  return stdout;
}

const windowsQuery = (processId: number): string =>
  `Get-CimInstance Win32_Process -Filter 'ProcessId=${processId}' | ` +
  'ForEach-Object { $_.CreationDate.ToUniversalTime().Ticks; $_.CommandLine }';
