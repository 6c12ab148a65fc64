import type { Interrupt, Message } from '@ag-ui/core';
import type { HistoryPage } from './chatWire';

/** What a thread begins with. */
interface OpenedHistory {
  messages: Message[];
  /** The run that waits for the person, and what for. */
  paused: { runId: string; pending: Interrupt[] } | null;
  /** The run that goes on right now. */
  runToRead: string | null;
}

export function openHistory({ messages, activeRun, interrupts }: HistoryPage): OpenedHistory {
  const activeRunId = activeRun?.runId ?? null;
  const isPaused =
    interrupts !== null &&
    interrupts.pending.length > 0 &&
    (activeRunId === null || interrupts.runId === activeRunId);
  if (isPaused) return { messages, paused: interrupts, runToRead: null };
  return {
    // The run is read from its first event, which gives its messages again.
    messages: messages.filter((message) => runOf(message) !== activeRunId || activeRunId === null),
    paused: null,
    runToRead: activeRunId,
  };
}

/** The run that a stored message comes from; the person's own have none. */
export function runOf({ metadata }: Message): string | null {
  const id: unknown = metadata?.tanstack?.run?.id;
  return typeof id === 'string' ? id : null;
}
