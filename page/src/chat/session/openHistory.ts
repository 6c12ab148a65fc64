import type { Interrupt, Message } from '@ag-ui/core';
import { messageMetadata, runNotes, runOf } from '../../messages/messageMetadata';
import type { HistoryPage } from './chatWire';

/** What a thread begins with. */
interface OpenedHistory {
  messages: Message[];
  /** What others have written since the run to read began. */
  meanwhile: Message[];
  /** The run that waits for the person, and what for. */
  paused: { runId: string; pending: Interrupt[] } | null;
  /** The run that goes on right now. */
  runToRead: string | null;
}

export function openHistory({ messages, activeRun, interrupts }: HistoryPage): OpenedHistory {
  const ordered = belowAnswers(messages);
  const isPaused =
    interrupts !== null &&
    interrupts.pending.length > 0 &&
    (activeRun === null || interrupts.runId === activeRun.runId);
  if (isPaused || activeRun === null) {
    const paused = isPaused ? interrupts : null;
    return { messages: ordered, meanwhile: [], paused, runToRead: null };
  }
  const { runId, startedAt = Infinity } = activeRun;
  const others = ordered.filter((message) => !isSaidIn(runId, message));
  const isMeanwhile = (message: Message) =>
    message.role !== 'user' && new Date(runNotes(message).createdAt ?? 0).getTime() > startedAt;
  return {
    messages: others.filter((message) => !isMeanwhile(message)),
    meanwhile: others.filter(isMeanwhile),
    paused: null,
    runToRead: runId,
  };
}

/** A run that is read from its first event gives these messages again. */
export const isSaidIn = (runId: string | null, message: Message): boolean =>
  runId !== null && message.role !== 'user' && runOf(message) === runId;

/**
 * The history is in the order of time. What others wrote while the bot worked on an answer was first
 * shown below that answer, and people find it there again.
 */
export function belowAnswers(messages: readonly Message[]): Message[] {
  const lastOfRun = new Map(messages.map((message, index) => [runOf(message), index]));
  const ordered: Message[] = [];
  let waiting: Message[] = [];
  /** Where the answer of the moment ends. */
  let end = -1;
  for (const [index, message] of messages.entries()) {
    let runId = runOf(message);
    if (runId === null && index < end && !isAnswered(message, messages[end])) {
      waiting.push(message);
      continue;
    }
    ordered.push(message);
    if (message.role === 'user') runId = runThatAnswers(messages, index);
    if (runId !== null) end = Math.max(end, lastOfRun.get(runId) ?? end);
    if (index < end) continue;
    ordered.push(...waiting);
    waiting = [];
  }
  return ordered;
}

function runThatAnswers(messages: readonly Message[], index: number): string | null {
  const next = messages.find(
    (message, place) => place > index && (message.role === 'user' || runOf(message) !== null),
  );
  return next ? runOf(next) : null;
}

/** A teammate who is answered has begun the run, and stands above it. */
function isAnswered(message: Message, answer: Message | undefined): boolean {
  const { chainId } = messageMetadata(message);
  return chainId !== null && answer !== undefined && messageMetadata(answer).chainId === chainId;
}
