import type { Interrupt, ResumeEntry } from '@ag-ui/core';
import { ToolApprovalAnswerSchema, type ToolApprovalAnswer } from '@tovrane/shared/tool-policy';
import type { SessionInterrupt } from './chatSession';
import type { GivenAnswers } from './givenAnswers';

/** A run that goes on when everything that it asked is answered. */
export interface PausedRun {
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

/** All of it: asked anew with other arguments, it is another question under the same id. */
const questionOf = (interrupt: Interrupt) => JSON.stringify(interrupt);

/** Collects what the person answers to a paused run. */
export function createInterruptAnswers({ given, isSending, onChange, send }: Sender) {
  let paused: PausedRun | null = null;
  /** By question. */
  let answers: ReadonlyMap<string, ToolApprovalAnswer> = new Map();
  const answerTo = (interrupt: Interrupt) => answers.get(questionOf(interrupt));

  function answer(interrupt: Interrupt, decision: ToolApprovalAnswer) {
    const valid = ToolApprovalAnswerSchema.safeParse(decision).data;
    if (!valid || !paused || isSending()) return;
    const { runId, pending } = paused;
    answers = new Map(answers).set(questionOf(interrupt), valid);
    const isSettled = pending.every(answerTo);
    // What is on its way is not kept: opened anew, the questions are open, or answered for good.
    given.keep(runId, isSettled ? new Map() : answers);
    onChange();
    if (!isSettled) return;
    send({
      parentRunId: runId,
      resume: pending.map((asked) => ({
        interruptId: asked.id,
        status: 'resolved',
        payload: answerTo(asked),
        metadata: asked.metadata ?? {},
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
      (paused?.pending ?? []).map((interrupt) => {
        const { metadata } = interrupt;
        const definitionId: unknown = metadata?.['tanstack:interruptBinding']?.definitionId;
        const decision = answerTo(interrupt);
        return {
          kind: 'generic',
          ...(typeof definitionId === 'string' && { definitionId }),
          payload: metadata?.['tanstack:interruptPayload'],
          ...(decision && { answer: decision }),
          resolveInterrupt: (decided) => answer(interrupt, decided),
        };
      }),
  };
}
