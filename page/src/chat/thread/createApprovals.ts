import { ToolApprovalRequestSchema, type ToolApprovalAnswer } from '@tovrane/shared/tool-policy';
import type { ApprovalState } from '../../messages/toolCallRows';
import type { PendingApproval, SessionFacts } from '../conversationState';
import type { SessionInterrupt } from '../session/chatSession';

const isToolApprovalInterrupt = ({ kind, definitionId }: SessionInterrupt) =>
  kind === 'generic' && definitionId === 'tovrane.tool-approval';

/** What an interrupt asks the person to approve; null when it asks for something else. */
const approvalRequest = (interrupt: SessionInterrupt) =>
  isToolApprovalInterrupt(interrupt)
    ? (ToolApprovalRequestSchema.safeParse(interrupt.payload).data ?? null)
    : null;

const hasAnswer = ({ answer }: SessionInterrupt) => answer !== undefined;

/** Turns what the runs of a thread wait for into the approvals that the person sees. */
export function createApprovals() {
  /** By call. A run tells nothing of them: only the history does, when the thread is opened again. */
  const decisions = new Map<string, ApprovalState>();

  return {
    /** All that the person has decided here. */
    decided: (): ApprovalState[] => [...decisions.values()],

    list(
      interrupts: readonly SessionInterrupt[],
      { activeRunId, isAnswering }: Pick<SessionFacts, 'activeRunId' | 'isAnswering'>,
    ): PendingApproval[] {
      // An answer has done its work once the bot goes on with it.
      const isDone = activeRunId !== null && !isAnswering && interrupts.every(hasAnswer);
      return interrupts.flatMap((interrupt) => {
        const request = approvalRequest(interrupt);
        if (!request) return [];
        const { toolCallId, runId: turnId, toolName, args, binding } = request;
        const approval: PendingApproval = { toolCallId, turnId, toolName, args, binding };
        if (!interrupt.answer) {
          decisions.delete(toolCallId);
          return [approval];
        }
        const { approved, editedArgs } = interrupt.answer;
        const answered = approved ? 'approved' : 'declined';
        decisions.set(toolCallId, { toolCallId, answered, editedArgs });
        return isDone
          ? []
          : [{ ...approval, answered, ...(editedArgs !== undefined && { editedArgs }) }];
      });
    },

    answer(
      interrupts: readonly SessionInterrupt[],
      toolCallId: string,
      answer: ToolApprovalAnswer,
    ): void {
      interrupts
        .find((interrupt) => approvalRequest(interrupt)?.toolCallId === toolCallId)
        ?.resolveInterrupt(answer);
    },
  };
}
