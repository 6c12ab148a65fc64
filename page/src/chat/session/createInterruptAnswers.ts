import type { Interrupt, ResumeEntry } from '@ag-ui/core';
import { ToolApprovalAnswerSchema, type ToolApprovalAnswer } from '@tovrane/shared/tool-policy';
import type { SessionInterrupt } from './chatSession';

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
  /** Answers are on their way, and none can be added. */
  isSending(): boolean;
  /** Called once every question has an answer. */
  send(answers: RunAnswers): void;
}

/** Collects what the person answers to a paused run. */
export function createInterruptAnswers({ isSending, send }: Sender) {
  let paused: PausedRun | null = null;
  const answers = new Map<string, ToolApprovalAnswer>();

  function answer(id: string, given: ToolApprovalAnswer) {
    const valid = ToolApprovalAnswerSchema.safeParse(given).data;
    if (!valid || !paused || isSending()) return;
    answers.set(id, valid);
    const { runId, pending } = paused;
    if (!pending.every((interrupt) => answers.has(interrupt.id))) return;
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
      paused = run;
      if (!run) answers.clear();
    },
    forget: () => answers.clear(),
    list: (status: SessionInterrupt['status']): SessionInterrupt[] =>
      (paused?.pending ?? []).map(({ id, metadata }) => {
        const definitionId: unknown = metadata?.['tanstack:interruptBinding']?.definitionId;
        return {
          kind: 'generic',
          ...(typeof definitionId === 'string' && { definitionId }),
          payload: metadata?.['tanstack:interruptPayload'],
          status,
          resolveInterrupt: (given) => answer(id, given),
        };
      }),
  };
}
