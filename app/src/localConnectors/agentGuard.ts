// A worker can end without a word, and so can the whole application. The coding agent of
// the worker would go on editing files with nobody watching, and another one beside it.
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { setTimeout as wait } from 'node:timers/promises';
import { endTask, findTaskGroups, signalGroup } from '@tovrane/acp-core/processGroup';
import type { RunningAgent } from '@tovrane/acp-core/workerMessages';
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
  agent: z.object({ processId: ProcessIdSchema, taskId: z.uuid() }).nullable(),
});
/** The agent's process with its mark, and the id of its task. */
const RecordSchema = z.array(z.tuple([ProcessIdSchema, z.string(), z.uuid()]));

export function createAgentGuard({ forkWorker, recordPath }: AgentGuardOptions) {
  /** The marks of those that run. */
  const agents = new Map<RunningAgent, string>();
  /**
   * Their groups of processes, when their workers were told to end. An agent can end with its
   * worker, and with it what tells whose its commands are.
   */
  const knownGroups = new WeakMap<RunningAgent, Promise<number[]>>();
  const endings = new Set<Promise<void>>();

  function awaitEnd(ending: Promise<void>): void {
    endings.add(ending);
    void ending.finally(() => endings.delete(ending));
  }

  async function allEnded(): Promise<void> {
    await Promise.race([Promise.all(endings), wait(LONGEST_END_MS, undefined, { ref: false })]);
  }

  function writeRecord(): void {
    const record = [...agents].map(([{ processId, taskId }, mark]) => [processId, mark, taskId]);
    try {
      if (record.length === 0) rmSync(recordPath, { force: true });
      else writeFileSync(recordPath, JSON.stringify(record), { mode: 0o600 });
    } catch {
      // Only after a crash of the whole application would it be missed.
    }
  }

  async function remember(agent: RunningAgent): Promise<void> {
    agents.set(agent, '');
    const mark = await processMark(agent.processId);
    if (!mark || !agents.has(agent)) return;
    agents.set(agent, mark);
    writeRecord();
  }

  function forget(agent: RunningAgent): void {
    agents.delete(agent);
    writeRecord();
  }

  async function endAgent(agent: RunningAgent): Promise<void> {
    await endTask({ pid: agent.processId }, agent.taskId, await knownGroups.get(agent));
    forget(agent);
  }

  /** With the application a worker ends, too, and nobody would be left to do it later. */
  async function killAgent(agent: RunningAgent): Promise<void> {
    const known = (await knownGroups.get(agent)) ?? [];
    const groups = await findTaskGroups({ pid: agent.processId }, agent.taskId);
    for (const pid of [...known, ...groups]) signalGroup({ pid }, 'SIGKILL');
  }

  async function endLeftBehind(): Promise<void> {
    for (const [processId, mark, taskId] of readRecord(recordPath)) {
      // Its number may be another program's by now.
      const isStillIt = (await processMark(processId)) === mark;
      await endTask({ pid: isStillIt ? processId : undefined }, taskId);
    }
    writeRecord();
  }

  awaitEnd(endLeftBehind());

  return {
    /** A new worker gets its first message when no agent of an earlier one works on. */
    forkWorker(workerPath: string, env: Record<string, string>): WorkerHandle {
      const earlierEnded = allEnded();
      const worker = forkWorker(workerPath, env);
      let agent: RunningAgent | null = null;
      let isGone = false;
      worker.onMessage((value) => {
        const message = AgentMessageSchema.safeParse(value);
        if (!message.success) return;
        if (agent) forget(agent);
        agent = message.data.agent;
        if (agent) void remember(agent);
        // A worker's last message can arrive after its end.
        if (agent && isGone) awaitEnd(endAgent(agent));
      });
      const ended = new Promise<void>((resolve) => {
        worker.onExit(() => {
          isGone = true;
          resolve(agent ? endAgent(agent) : undefined);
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
          if (!agent) return worker.kill();
          const groups = findTaskGroups({ pid: agent.processId }, agent.taskId);
          knownGroups.set(agent, groups);
          void groups.finally(() => worker.kill());
        },
      };
    },

    /** For the end of the application; undefined when nothing is left to wait for. */
    endAll(): Promise<void> | undefined {
      if (endings.size === 0) return undefined;
      return allEnded().then(async () => {
        await Promise.all([...agents.keys()].map(killAgent));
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
