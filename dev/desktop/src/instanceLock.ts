// One running instance per user-data folder. A later launch hands its arguments
// to the first one and learns at once that it has no business here.
import { spawnSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { createServer } from 'node:net';
import os from 'node:os';
import path from 'node:path';
import { createFileOnce } from './createFileOnce';

export interface Launch {
  argv: string[];
  workingDirectory: string;
}

interface Holder {
  pid: number;
  socket: string;
}

/** What a socket's path may be long on every system. */
const LONGEST_SOCKET_PATH = 100;

export function takeInstanceLock(folder: string, onLaunch: (launch: Launch) => void): boolean {
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  const lock = path.join(folder, 'instance.lock');
  const own: Holder = { pid: process.pid, socket: socketPath(folder) };
  while (!createFileOnce(lock, JSON.stringify(own))) {
    const holder = readHolder(lock);
    if (holder && isRunning(holder.pid) && handOver(holder.socket)) return false;
    // Whoever held it ended without a farewell.
    rmSync(lock, { force: true });
  }

  rmSync(own.socket, { force: true });
  const server = createServer({ allowHalfOpen: true }, (connection) => {
    let text = '';
    connection.setEncoding('utf8');
    connection.on('data', (part) => (text += part));
    connection.on('end', () => {
      connection.end();
      onLaunch(JSON.parse(text));
    });
    connection.on('error', () => {});
  });
  server.listen(own.socket);
  process.on('exit', () => {
    rmSync(lock, { force: true });
    rmSync(own.socket, { force: true });
  });
  return true;
}

function socketPath(folder: string): string {
  if (process.platform === 'win32') return `\\\\.\\pipe\\tovrane-${process.pid}`;
  const beside = path.join(folder, 'instance.socket');
  return beside.length <= LONGEST_SOCKET_PATH
    ? beside
    : path.join(mkdtempSync(path.join(os.tmpdir(), 'tovrane-')), 'instance.socket');
}

function readHolder(lock: string): Holder | undefined {
  try {
    return JSON.parse(readFileSync(lock, 'utf8'));
  } catch {
    return undefined;
  }
}

function isRunning(pid: number): boolean {
  try {
    process.kill(pid, 0);
    return true;
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'EPERM';
  }
}

/**
 * Whether the holder took this launch. The answer is needed before the next
 * statement runs, so a process of its own waits for it.
 */
function handOver(socket: string): boolean {
  const launch: Launch = { argv: process.argv, workingDirectory: process.cwd() };
  const { status } = spawnSync(process.execPath, ['-e', HAND_OVER, socket], {
    input: JSON.stringify(launch),
    timeout: 5000,
  });
  return status === 0;
}

// A holder that has only just started listens in a moment. One that never does is
// another program, which was given the same process id.
const HAND_OVER = `
  const launch = require('node:fs').readFileSync(0);
  const giveUpAt = Date.now() + 1000;
  const attempt = () => {
    const connection = require('node:net').connect(process.argv[1]);
    connection.on('connect', () => connection.end(launch));
    connection.on('end', () => process.exit(0));
    connection.on('error', () => Date.now() < giveUpAt ? setTimeout(attempt, 50) : process.exit(1));
    connection.resume();
  };
  attempt();
`;
