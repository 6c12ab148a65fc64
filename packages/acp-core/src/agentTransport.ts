// Carries the protocol between this process and a coding agent's.
import type { ChildProcess, ChildProcessWithoutNullStreams } from 'node:child_process';
import type { Readable, Writable } from 'node:stream';
import { ReadableStream, WritableStream } from 'node:stream/web';
import { endProcessGroup } from './processGroup';

export interface AcpTransport {
  readable: ReadableStream<Uint8Array>;
  writable: WritableStream<Uint8Array>;
  /** Ends both and whatever lies behind them. An agent that has finished may leave something running. */
  close?(isFinished: boolean): Promise<void>;
}

/** What a write meets when the other end has gone. */
const GONE = new Set(['EPIPE', 'ECONNRESET', 'EOF', 'ERR_STREAM_DESTROYED']);

function createStreamTransport(
  input: Readable,
  output: Writable,
  close?: AcpTransport['close'],
): AcpTransport {
  // Every write reports its own failure.
  output.on('error', () => {});
  return {
    readable: ReadableStream.from(input),
    writable: new WritableStream<Uint8Array>({
      write: (chunk) =>
        new Promise((resolve, reject) => {
          if (output.destroyed || output.writableEnded) return resolve();
          output.write(chunk, (error) => {
            // What a departed agent said last is still on its way in. A failure here
            // would end the connection before it is read.
            if (!error || GONE.has((error as NodeJS.ErrnoException).code ?? '')) resolve();
            else reject(error);
          });
        }),
      close: () => void output.end(),
      abort: () => void output.destroy(),
    }),
    async close(isFinished) {
      // First: at the end of its input an agent may be gone, and with it what tells whose its
      // commands are.
      await close?.(isFinished);
      output.end();
      input.destroy();
    },
  };
}

export function createChildProcessTransport(
  child: ChildProcessWithoutNullStreams,
  end: (child: ChildProcess, isFinished: boolean) => Promise<void> = endProcessGroup,
): AcpTransport {
  // An agent that writes to a full pipe would stop for good.
  if (child.stderr.listenerCount('data') === 0) child.stderr.resume();
  return createStreamTransport(child.stdout, child.stdin, (isFinished) => end(child, isFinished));
}
