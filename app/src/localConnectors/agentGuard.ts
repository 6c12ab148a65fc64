// A worker can end without a word, and so can the whole application. The coding agent of
// the worker would go on editing files with nobody watching, and another one beside it.
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { setTimeout as wait } from 'node:timers/promises';
import { endProcessGroup, signalGroup } from '@tovrane/acp-core/processGroup';
import { z } from '@tovrane/shared/zod';
import type { WorkerHandle } from './localConnectorPorts';
import { processMark } from './processMark';

type ForkWorker = (workerPath: string, env: Record<string, string>) => WorkerHandle;

interface AgentGuardOptions {
  forkWorker: ForkWorker;
  /** Tells the next start which agents run now. */
  recordPath: string;
}

/** Longer than a stubborn agent is given to end by itself. */
const LONGEST_END_MS = 2000;

/** To the system 0 and 1 mean more than one process. */
const ProcessIdSchema = z.int().min(2);
const AgentMessageSchema = z.object({
  type: z.literal('agent'),
  processId: ProcessIdSchema.nullable(),
});
const RecordSchema = z.array(z.tuple([ProcessIdSchema, z.string()]));

export function createAgentGuard({ forkWorker, recordPath }: AgentGuardOptions) {
  /** Every agent that runs, with the mark of its process. */
  const agents = new Map<number, string>();
  const endings = new Set<Promise<void>>();

  function awaitEnd(ending: Promise<void>): void {
    endings.add(ending);
    void ending.finally(() => endings.delete(ending));
  }

  async function allEnded(): Promise<void> {
    await Promise.race([Promise.all(endings), wait(LONGEST_END_MS, undefined, { ref: false })]);
  }

  function writeRecord(): void {
    try {
      if (agents.size === 0) rmSync(recordPath, { force: true });
      else writeFileSync(recordPath, JSON.stringify([...agents]), { mode: 0o600 });
    } catch {
      // Only after a crash of the whole application would it be missed.
    }
  }

  async function remember(agent: number): Promise<void> {
    agents.set(agent, '');
    const mark = await processMark(agent);
    if (!mark || !agents.has(agent)) return;
    agents.set(agent, mark);
    writeRecord();
  }

  function forget(agent: number): void {
    agents.delete(agent);
    writeRecord();
  }

  async function endAgent(agent: number): Promise<void> {
    await endProcessGroup({ pid: agent });
    forget(agent);
  }

  async function endLeftBehind(): Promise<void> {
    for (const [agent, mark] of readRecord(recordPath)) {
      // Its number may be another program's by now.
      if ((await processMark(agent)) === mark) await endProcessGroup({ pid: agent });
    }
    writeRecord();
  }

  awaitEnd(endLeftBehind());

  return {
    /** A new worker gets its first message when no agent of an earlier one works on. */
    forkWorker(workerPath: string, env: Record<string, string>): WorkerHandle {
      const earlierEnded = allEnded();
      const worker = forkWorker(workerPath, env);
      let agent: number | null = null;
      let isGone = false;
      worker.onMessage((value) => {
        const message = AgentMessageSchema.safeParse(value);
        if (!message.success) return;
        const { processId } = message.data;
        if (agent !== null && agent !== processId) forget(agent);
        agent = processId;
        if (agent !== null) void remember(agent);
        // A worker's last message can arrive after its end.
        if (agent !== null && isGone) awaitEnd(endAgent(agent));
      });
      const ended = new Promise<void>((resolve) => {
        worker.onExit(() => {
          isGone = true;
          resolve(agent === null ? undefined : endAgent(agent));
          awaitEnd(ended);
        });
      });
      return {
        ...worker,
        postMessage(message) {
          earlierEnded.then(() => worker.postMessage(message)).catch(() => {});
        },
        kill() {
          awaitEnd(ended);
          worker.kill();
        },
      };
    },

    /** For the end of the application; undefined when nothing is left to wait for. */
    endAll(): Promise<void> | undefined {
      if (endings.size === 0) return undefined;
      return allEnded().then(() => {
        for (const agent of agents.keys()) signalGroup({ pid: agent }, 'SIGKILL');
        endings.clear();
      });
    },
  };
}

function readRecord(recordPath: string): z.infer<typeof RecordSchema> {
  try {
    return RecordSchema.parse(JSON.parse(readFileSync(recordPath, 'utf8')));
  } catch {
    return [];
  }
}
