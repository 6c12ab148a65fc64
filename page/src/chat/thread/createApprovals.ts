import {
  ToolApprovalRequestSchema,
  type ToolApprovalAnswer,
  type ToolApprovalRequest,
} from '@tovrane/shared/tool-policy';
import type { ApprovalState } from '../../messages/toolCallRows';
import type { PendingApproval } from '../conversationState';
import type { ChatSessionSnapshot, SessionInterrupt } from '../session/chatSession';

/** What an interrupt asks the person to approve; null when it asks for something else. */
function approvalRequest({ kind, definitionId, payload }: SessionInterrupt) {
  if (kind !== 'generic' || definitionId !== 'tovrane.tool-approval') return null;
  return ToolApprovalRequestSchema.safeParse(payload).data ?? null;
}

/** Turns what the runs of a thread wait for into the approvals that the person sees. */
export function createApprovals() {
  /** By proposal: a call may be proposed anew, and is then undecided again. */
  const answers = new Map<string, 'approved' | 'declined'>();
  /** The last answers stay on screen until the bot goes on. */
  let answered: PendingApproval[] = [];
  /** By call. A run tells nothing of them: only the history does, when the thread is opened again. */
  const decisions = new Map<string, ApprovalState>();

  const pendingApproval = (request: ToolApprovalRequest, hasFailed: boolean): PendingApproval => {
    const answer = hasFailed ? undefined : answers.get(request.proposalId);
    return {
      toolCallId: request.toolCallId,
      turnId: request.runId,
      toolName: request.toolName,
      args: request.args,
      binding: request.binding,
      ...(answer && { answered: answer }),
    };
  };

  return {
    /** All that the person has decided here. */
    decided: (): ApprovalState[] => [...decisions.values()],

    list({ interrupts, resuming }: ChatSessionSnapshot): PendingApproval[] {
      const listed = interrupts.flatMap((interrupt) => {
        const request = approvalRequest(interrupt);
        return request ? [pendingApproval(request, interrupt.status === 'error')] : [];
      });
      if (!resuming) return listed;
      const ids = new Set(listed.map(({ toolCallId }) => toolCallId));
      return [...listed, ...answered.filter(({ toolCallId }) => !ids.has(toolCallId))];
    },

    answer(
      { interrupts }: ChatSessionSnapshot,
      toolCallId: string,
      answer: ToolApprovalAnswer,
    ): void {
      for (const interrupt of interrupts) {
        const request = approvalRequest(interrupt);
        if (request?.toolCallId !== toolCallId) continue;
        const decision = answer.approved ? 'approved' : 'declined';
        answers.set(request.proposalId, decision);
        decisions.set(toolCallId, { toolCallId, answered: decision });
        answered = [
          ...answered.filter(
            (other) => other.turnId === request.runId && other.toolCallId !== toolCallId,
          ),
          pendingApproval(request, false),
        ];
        interrupt.resolveInterrupt(answer);
        return;
      }
    },
  };
}
