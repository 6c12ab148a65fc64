import type { AssistantMessage, ToolMessage } from '@ag-ui/core';
import { runNotes } from './messageMetadata';
import { messageTexts } from './partText';
import { toolErrorText, unwrapPluginToolCall } from './toolText';
import type { ToolCallRow, ToolCallStatus, UnclaimedResultPart } from './transcriptRow';

/** What is known of a call that needs the person's approval. */
export interface ApprovalState {
  toolCallId: string;
  /** Absent until the person has decided. */
  answered?: ApprovalAnswer;
  /** What they made of the arguments before they approved it. */
  editedArgs?: unknown;
}

type ApprovalAnswer = 'approved' | 'declined';

/** A row for each call of a message, in the order of the calls. */
export function toolCallRows(
  message: AssistantMessage,
  results: readonly ToolMessage[],
  approvals: readonly ApprovalState[],
): ToolCallRow[] {
  const rows = new Map<string, ToolCallRow>();
  for (const { id, function: called } of message.toolCalls ?? []) {
    if (rows.has(id)) continue;
    const approval = approvalOf(message, id, approvals);
    rows.set(id, {
      type: 'tool-call',
      toolCallId: id,
      ...unwrapPluginToolCall(called.name, parseArguments(called.arguments)),
      ...(approval?.editedArgs !== undefined && { input: approval.editedArgs }),
      status: approval ? statusBefore(approval) : 'running',
      ...(approval?.answered && { answer: approval.answered }),
    });
  }
  for (const result of results) {
    const row = rows.get(result.toolCallId);
    if (row) rows.set(result.toolCallId, { ...row, ...outcome(toolResultPart(result)) });
  }
  return [...rows.values()];
}

/** How a call stands before it has a result. */
function statusBefore({ answered }: ApprovalState): ToolCallStatus {
  if (!answered) return 'awaiting-approval';
  return answered === 'approved' ? 'running' : 'denied';
}

function approvalOf(
  message: AssistantMessage,
  toolCallId: string,
  approvals: readonly ApprovalState[],
): ApprovalState | undefined {
  const known = approvals.find((approval) => approval.toolCallId === toolCallId);
  const stored = runNotes(message).toolCallMetadata?.[toolCallId]?.approval;
  if (known || !stored?.needsApproval) return known;
  const { approved } = stored;
  return {
    toolCallId,
    ...(approved !== undefined && { answered: approved ? 'approved' : 'declined' }),
  };
}

function parseArguments(json: string): unknown {
  try {
    return JSON.parse(json);
  } catch {
    return undefined;
  }
}

/** How a call ended, as a part for the case that the call itself isn't loaded. */
export function toolResultPart(message: ToolMessage): UnclaimedResultPart {
  const { toolCallId } = message;
  const { toolResultOutcome, toolResult } = runNotes(message);
  if (toolResultOutcome !== undefined) return { type: 'tool-output-denied', toolCallId };
  const output = joinedContent(toolResult?.content) ?? messageTexts(message).join('');
  return message.error || toolResult?.state === 'error'
    ? { type: 'tool-error', toolCallId, error: message.error || toolResult?.error || output }
    : { type: 'tool-result', toolCallId, output };
}

function joinedContent(content: unknown): string | null {
  if (!Array.isArray(content)) return null;
  return content
    .map((element: unknown) =>
      typeof element === 'object' &&
      element !== null &&
      'content' in element &&
      typeof element.content === 'string'
        ? element.content
        : '',
    )
    .join('');
}

function outcome(result: UnclaimedResultPart): Pick<ToolCallRow, 'status' | 'output' | 'detail'> {
  switch (result.type) {
    case 'tool-result':
      return { status: 'ok', output: result.output };
    case 'tool-error':
      return { status: 'error', detail: toolErrorText(result.error) };
    case 'tool-output-denied':
      return { status: 'denied' };
  }
}
