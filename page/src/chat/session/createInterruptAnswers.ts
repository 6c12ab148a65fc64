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
  /** The same, by question. */
  answers: ReadonlyMap<string, ToolApprovalAnswer>;
  /** They were on their way when the conversation was closed, and may have arrived. */
  isAgain?: boolean;
}

interface Sender {
  /** Keeps answers until they have arrived, however often the thread is opened meanwhile. */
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
    answers = new Map(answers).set(questionOf(interrupt), valid);
    given.keep(paused.runId, answers);
    onChange();
    sendAll({ isAgain: false });
  }

  function sendAll({ isAgain }: { isAgain: boolean }) {
    if (!paused || answers.size === 0 || !paused.pending.every(answerTo)) return;
    const { runId, pending } = paused;
    send({
      parentRunId: runId,
      resume: pending.map((asked) => ({
        interruptId: asked.id,
        status: 'resolved',
        payload: answerTo(asked),
        metadata: asked.metadata ?? {},
      })),
      answers,
      isAgain,
    });
  }

  return {
    get pending(): Interrupt[] {
      return paused?.pending ?? [];
    },
    pause(run: PausedRun | null) {
      const isSame = run?.runId === paused?.runId;
      paused = run;
      if (isSame) return;
      // Another run may give its questions the ids of earlier ones.
      answers = run ? given.of(run.runId) : new Map();
      // Asked anew, the person might decline what is on its way to be approved.
      sendAll({ isAgain: true });
    },
    /** What is sent again is given again: while it is on its way, nothing is open. */
    giveAgain(sent: RunAnswers) {
      if (paused?.runId !== sent.parentRunId) return;
      answers = sent.answers;
      given.keep(paused.runId, answers);
    },
    arrived: ({ parentRunId }: RunAnswers) => given.forget(parentRunId),
    /** They did not arrive: the questions are open again. */
    forget({ parentRunId }: RunAnswers) {
      given.forget(parentRunId);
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
