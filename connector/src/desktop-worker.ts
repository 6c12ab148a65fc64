// The connector's process: a utility process of the application, one for each
// connector that runs.
import { attachDesktopWorker, type WorkerPort } from './attachDesktopWorker';
import { endHarnesses, killHarnesses } from './harnessProcess';

const { parentPort } = process as { parentPort?: WorkerPort };

if (parentPort) {
  const stop = attachDesktopWorker(parentPort, { onExit: (exitCode) => void leave(exitCode) });
  // The application ends this process without waiting for it, and Ctrl+C in a terminal
  // ends both. An agent left behind would go on editing files with nobody watching.
  for (const signal of ['SIGTERM', 'SIGINT', 'SIGHUP'] as const) {
    process.on(signal, () => {
      stop();
      void leave(0);
    });
  }
  process.on('exit', killHarnesses);
}

async function leave(exitCode: number): Promise<void> {
  await endHarnesses();
  process.exit(exitCode);
}
