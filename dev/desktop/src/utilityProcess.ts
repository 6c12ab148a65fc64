/*
 * Runs worker modules as Node child processes behind the UtilityProcess interface: fork starts
 * one, and HostWorker turns its messages and its exit into events and passes messages the other
 * way.
 */
import { fork, type ChildProcess } from 'node:child_process';
import path from 'node:path';
import type { UtilityProcess, UtilityProcessClass, WorkerEvents } from './api';
import { emitterOf } from './emitter';

class HostWorker extends emitterOf<WorkerEvents>() implements UtilityProcess {
  readonly #child: ChildProcess;

  constructor(child: ChildProcess) {
    super();
    this.#child = child;
    child.on('message', (message) => this.emit('message', message));
    // Node gives null when a signal ended the process, as after kill(), so listeners then hear 1.
    child.on('exit', (code) => this.emit('exit', code ?? 1));
    // A worker that can't start ends like one that failed at once.
    child.on('error', () => {});
  }

  get pid(): number | undefined {
    return this.#child.pid;
  }

  postMessage(message: unknown): void {
    // Once the channel is closed, messages are dropped silently. The empty callback takes the
    // error of a send that fails later.
    if (this.#child.connected) this.#child.send(message as object, () => {});
  }

  /** Electron's workers have no word in their end either. */
  kill(): boolean {
    return this.#child.kill('SIGKILL');
  }
}

export const utilityProcess: UtilityProcessClass = {
  fork: (modulePath, args = [], { env = process.env } = {}) =>
    new HostWorker(
      fork(modulePath, args, {
        env,
        execArgv: ['--require', path.join(__dirname, 'parentPort.js')],
        serialization: 'advanced',
      }),
    ),
};
