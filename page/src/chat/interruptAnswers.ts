import { buildResumeArray } from '@ag-ui/client';
import type { Interrupt, ResumeEntry } from '@ag-ui/core';
import { ToolApprovalAnswerSchema, type ToolApprovalAnswer } from '@tovrane/shared/tool-policy';
import type { SessionInterrupt } from './chatSession';

interface Asked {
  pending(): Interrupt[];
  /** Answers are on their way, and none can be added. */
  isSending(): boolean;
  /** Called once everything that the run waits for is answered. */
  onComplete(resume: ResumeEntry[]): void;
}

/** Collects the person's answers to what a run waits for. */
export function createInterruptAnswers({ pending, isSending, onComplete }: Asked) {
  const answers = new Map<string, ToolApprovalAnswer>();

  function answer(id: string, given: ToolApprovalAnswer) {
    const valid = ToolApprovalAnswerSchema.safeParse(given).data;
    if (!valid || isSending()) return;
    answers.set(id, valid);
    const interrupts = pending();
    if (!interrupts.every((interrupt) => answers.has(interrupt.id))) return;
    const responses = interrupts.map((interrupt) => [
      interrupt.id,
      {
        status: 'resolved',
        payload: answers.get(interrupt.id),
        metadata: interrupt.metadata ?? {},
      },
    ]);
    onComplete(buildResumeArray(interrupts, Object.fromEntries(responses)));
  }

  return {
    list: (status: SessionInterrupt['status']): SessionInterrupt[] =>
      pending().map(({ id, metadata }) => {
        const definitionId: unknown = metadata?.['tanstack:interruptBinding']?.definitionId;
        return {
          kind: 'generic',
          ...(typeof definitionId === 'string' && { definitionId }),
          payload: metadata?.['tanstack:interruptPayload'],
          status,
          resolveInterrupt: (given) => answer(id, given),
        };
      }),
    forget: () => answers.clear(),
  };
}
