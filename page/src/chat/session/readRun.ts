// The protocol's own client, which is only needed once a bot has something to say.
import type { AgentSubscriber } from '@ag-ui/client';
import type { Interrupt, Message, ResumeEntry } from '@ag-ui/core';
import { runEvents } from './runEvents';
import { RunReaderAgent } from './RunReaderAgent';

interface RunToRead {
  threadId: string;
  runId: string;
  /** What the run’s events are applied to. */
  messages: readonly Message[];
  /** What the thread waited for so far. */
  interrupts: readonly Interrupt[];
  /** The run's events, where it was begun here. */
  response?: Response;
  resume?: ResumeEntry[];
  rejoin(offset: string): Promise<Response>;
  signal: AbortSignal;
}

/** Follows a run to its end, and fails when it can't be found again. */
export async function readRun(run: RunToRead, listener: AgentSubscriber): Promise<void> {
  const { threadId, runId, messages, interrupts, response, resume, signal } = run;
  if (signal.aborted) return;
  const agent = new RunReaderAgent({ threadId, initialMessages: [...messages] });
  agent.pendingInterrupts = [...interrupts];
  agent.source = () => runEvents(run);
  signal.addEventListener('abort', () => void agent.detachActiveRun());
  await (response
    ? agent.runAgent({ runId, resume }, listener)
    : agent.connectAgent({ runId }, listener));
}
