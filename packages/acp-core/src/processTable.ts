import { execFile } from 'node:child_process';
import { promisify } from 'node:util';

interface ProcessRow {
  id: number;
  parent: number;
  group: number;
  isMarked: boolean;
}

/** With each command comes its whole environment. */
const LIMITS = { maxBuffer: 64 * 1024 * 1024, timeout: 2000 };
/** One by one: on a Mac a column's heading, here none, goes to the end of its argument. */
const COLUMNS = ['pid=', 'ppid=', 'pgid=', 'args='].flatMap((column) => ['-o', column]);
const WITH_ENVIRONMENT = process.platform === 'darwin' ? ['-A', '-E', '-ww'] : ['-A', 'eww'];

/**
 * The processes of this computer. Those are marked that have the text in their environment, as
 * far as the system tells. Not for Windows.
 */
export async function listProcesses(text: string): Promise<ProcessRow[]> {
  const { stdout } = await promisify(execFile)('ps', [...WITH_ENVIRONMENT, ...COLUMNS], LIMITS);
  return stdout.split('\n').map((line) => {
    const [id = 0, parent = 0, group = 0] = line.trim().split(/\s+/, 3).map(Number);
    return { id, parent, group, isMarked: line.includes(text) };
  });
}
