// The connector's process: a utility process of the application, one for each
// connector that runs.
import { attachDesktopWorker, type WorkerPort } from './attachDesktopWorker';
import { endHarnesses } from './harnessProcess';

const { parentPort } = process as { parentPort?: WorkerPort };

const onExit = (exitCode: number) => void leave(exitCode);

// When this process is ended from outside, none of its code runs any more: the main
// process ends the agent that is left.
if (parentPort) attachDesktopWorker(parentPort, { knowsProxies: true, onExit });

async function leave(exitCode: number): Promise<void> {
  await endHarnesses();
  process.exit(exitCode);
}
