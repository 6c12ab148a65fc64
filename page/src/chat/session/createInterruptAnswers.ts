import type { Interrupt, ResumeEntry } from '@ag-ui/core';
import { ToolApprovalAnswerSchema, type ToolApprovalAnswer } from '@tovrane/shared/tool-policy';
import type { SessionInterrupt } from './chatSession';
import type { GivenAnswers } from './givenAnswers';

/** A run that goes on when everything that it asked is answered. */
interface PausedRun {
  runId: string;
  pending: Interrupt[];
}

export interface RunAnswers {
  parentRunId: string;
  resume: ResumeEntry[];
}

interface Sender {
  /** Keeps answers while others are missing, however often the thread is opened meanwhile. */
  given: GivenAnswers;
  /** Answers are on their way, and none can be added. */
  isSending(): boolean;
  onChange(): void;
  /** Called once every question has an answer. */
  send(answers: RunAnswers): void;
}

/** Collects what the person answers to a paused run. */
export function createInterruptAnswers({ given, isSending, onChange, send }: Sender) {
  let paused: PausedRun | null = null;
  let answers: ReadonlyMap<string, ToolApprovalAnswer> = new Map();

  function answer(id: string, decision: ToolApprovalAnswer) {
    const valid = ToolApprovalAnswerSchema.safeParse(decision).data;
    if (!valid || !paused || isSending()) return;
    const { runId, pending } = paused;
    answers = new Map(answers).set(id, valid);
    const isSettled = pending.every((interrupt) => answers.has(interrupt.id));
    // What is on its way is not kept: opened anew, the questions are open, or answered for good.
    given.keep(runId, isSettled ? new Map() : answers);
    onChange();
    if (!isSettled) return;
    send({
      parentRunId: runId,
      resume: pending.map(({ id: interruptId, metadata = {} }) => ({
        interruptId,
        status: 'resolved',
        payload: answers.get(interruptId),
        metadata,
      })),
    });
  }

  return {
    get pending(): Interrupt[] {
      return paused?.pending ?? [];
    },
    pause(run: PausedRun | null) {
      // Another run may give its questions the ids of earlier ones.
      if (run?.runId !== paused?.runId) answers = run ? given.of(run.runId) : new Map();
      paused = run;
    },
    forget() {
      answers = new Map();
    },
    list: (): SessionInterrupt[] =>
      (paused?.pending ?? []).map(({ id, metadata }) => {
        const definitionId: unknown = metadata?.['tanstack:interruptBinding']?.definitionId;
        const decision = answers.get(id);
        return {
          kind: 'generic',
          ...(typeof definitionId === 'string' && { definitionId }),
          payload: metadata?.['tanstack:interruptPayload'],
          ...(decision && { answer: decision }),
          resolveInterrupt: (decided) => answer(id, decided),
        };
      }),
  };
}
