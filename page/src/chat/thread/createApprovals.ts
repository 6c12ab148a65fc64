import { ToolApprovalRequestSchema, type ToolApprovalAnswer } from '@tovrane/shared/tool-policy';
import type { ApprovalState } from '../../messages/toolCallRows';
import type { PendingApproval } from '../conversationState';
import type { SessionInterrupt } from '../session/chatSession';

const isToolApprovalInterrupt = ({ kind, definitionId }: SessionInterrupt) =>
  kind === 'generic' && definitionId === 'tovrane.tool-approval';

/** What an interrupt asks the person to approve; null when it asks for something else. */
const approvalRequest = (interrupt: SessionInterrupt) =>
  isToolApprovalInterrupt(interrupt)
    ? (ToolApprovalRequestSchema.safeParse(interrupt.payload).data ?? null)
    : null;

/** Turns what the runs of a thread wait for into the approvals that the person sees. */
export function createApprovals() {
  /** By call. A run tells nothing of them: only the history does, when the thread is opened again. */
  const decisions = new Map<string, ApprovalState>();

  return {
    /** All that the person has decided here. */
    decided: (): ApprovalState[] => [...decisions.values()],

    list: (interrupts: readonly SessionInterrupt[]): PendingApproval[] =>
      interrupts.flatMap((interrupt) => {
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
        return [{ ...approval, answered, ...(editedArgs !== undefined && { editedArgs }) }];
      }),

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
