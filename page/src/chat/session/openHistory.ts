import type { Interrupt, Message } from '@ag-ui/core';
import type { TovraneMessageMetadata } from '@tovrane/shared/rest';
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
  if (isPaused) {
    const last = ordered.findLastIndex((message) => isSaidIn(interrupts.runId, message));
    const above = last < 0 ? ordered.length : last + 1;
    return { ...splitAt(above, ordered), paused: interrupts, runToRead: null };
  }
  if (activeRun === null) {
    return { messages: ordered, meanwhile: [], paused: null, runToRead: null };
  }
  const { runId, startedAt } = activeRun;
  const others = ordered.filter((message) => !isSaidIn(runId, message));
  return { ...splitAt(countAbove(others, startedAt), others), paused: null, runToRead: runId };
}

/** An answer goes on below its question, and above what others wrote in the meantime. */
const splitAt = (count: number, messages: Message[]) => ({
  messages: messages.slice(0, count),
  meanwhile: messages.slice(count),
});

/** How many messages stand above what a run says: up to the question whose answer began it, if any. */
function countAbove(messages: readonly Message[], startedAt = Infinity): number {
  const done = new Set(messages.flatMap((each) => (each.role === 'tool' ? each.toolCallId : [])));
  const isDecided = (message: Message) =>
    Object.entries(runNotes(message).toolCallMetadata ?? {}).some(
      ([id, call]) => call?.approval.approved !== undefined && !done.has(id),
    );
  const isLater = (message: Message) =>
    message.role !== 'user' && new Date(runNotes(message).createdAt ?? 0).getTime() > startedAt;
  const later = messages.findIndex(isLater);
  const earlier = later < 0 ? messages : messages.slice(0, later);
  const asked = earlier.findLast(isDecided);
  const last = earlier.findLastIndex((each) => each.role === 'user' || runOf(each) !== null);
  return asked && isSaidIn(runOf(asked), earlier[last]!) ? last + 1 : earlier.length;
}

/** A run that is read from its first event gives these messages again. */
export const isSaidIn = (runId: string | null, message: Message): boolean =>
  runId !== null && message.role !== 'user' && runOf(message) === runId;

/**
 * The history is in the order of time. What others wrote while the bot worked on an answer was first
 * shown below it, and people find it there again.
 */
export function belowAnswers(messages: readonly Message[]): Message[] {
  const answers = answersOf(messages);
  const lastOfAnswer = new Map(messages.map((message, index) => [answers.get(message), index]));
  const ordered: Message[] = [];
  let waiting: Message[] = [];
  /** Where the answer of the moment ends. */
  let end = -1;
  for (const [index, message] of messages.entries()) {
    const answer = answers.get(message);
    if (answer === undefined && index < end) {
      waiting.push(message);
      continue;
    }
    ordered.push(message);
    if (answer !== undefined) end = Math.max(end, lastOfAnswer.get(answer)!);
    if (index < end) continue;
    ordered.push(...waiting);
    waiting = [];
  }
  return ordered;
}

/**
 * The answer that a message belongs to, by the run that began it: all that the bot did for it, and
 * what it was asked. A run that goes on after an approval brings the result of a call which the run
 * before it has made.
 */
function answersOf(messages: readonly Message[]): Map<Message, string> {
  const spoken = messages.filter(({ role }) => role === 'assistant');
  const notesOfRun = new Map(spoken.map((message) => [runOf(message), messageMetadata(message)]));
  const answers = new Map<Message, string>();
  const answerOfRun = new Map<string, string>();
  const answerOfCall = new Map<string, string>();
  /** Written since the bot last did something. */
  let unanswered: Message[] = [];
  for (const message of messages) {
    const runId = runOf(message);
    // A message of the person has another answer.
    if (message.role === 'user') answerOfCall.clear();
    if (runId === null) {
      unanswered.push(message);
      continue;
    }
    const begun =
      answerOfRun.get(runId) ??
      (message.role === 'tool' ? answerOfCall.get(message.toolCallId) : undefined);
    const answer = begun ?? runId;
    const question = unanswered.findLast((earlier) => isAnsweredBy(notesOfRun.get(runId), earlier));
    if (question && begun === undefined) answers.set(question, answer);
    unanswered = [];
    answers.set(message, answer);
    answerOfRun.set(runId, answer);
    const calls = message.role === 'assistant' ? (message.toolCalls ?? []) : [];
    for (const { id } of calls) answerOfCall.set(id, answer);
  }
  return answers;
}

/** A routine answers its own words, if any, and a teammate is answered in the same chain. */
function isAnsweredBy(run: TovraneMessageMetadata | undefined, message: Message): boolean {
  const { routineId, chainId } = messageMetadata(message);
  if (run?.routineId) return routineId === run.routineId;
  return message.role === 'user' || (chainId !== null && chainId === run?.chainId);
}
