// The connector's process: a utility process of the application, one for each
// connector that runs.
import { attachDesktopWorker, type WorkerPort } from './attachDesktopWorker';
import { endHarnesses, killHarnesses } from './harnessProcess';

const { parentPort } = process as { parentPort?: WorkerPort };

if (parentPort) {
  const stop = attachDesktopWorker(parentPort, { onExit: (exitCode) => void leave(exitCode) });
  // The application ends this process without waiting for it. An agent that it left
  // behind would go on editing files with nobody watching.
  process.on('SIGTERM', () => {
    stop();
    void leave(0);
  });
  process.on('exit', killHarnesses);
}

async function leave(exitCode: number): Promise<void> {
  await endHarnesses();
  process.exit(exitCode);
}
