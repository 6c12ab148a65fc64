import type { ApprovalBinding } from '@tovrane/shared/tool-policy';
import type { ResourcePreviewData } from '../preview/connectedAppPreview';
import { approvalQuestion, type ApprovalQuestion } from './approvalQuestion';
import { connectedAppRequest } from './connectedAppRequest';
import { localCodeTaskReview, type LocalTaskReview } from './localCodeTaskReview';
import type { BotNames } from '../model/requestFields';

/** What a card asks, and all that the call is given, in the look that fits it. */
type ApprovalRequest = { question: string } & (
  | { look: 'resource'; preview: ResourcePreviewData }
  | { look: 'localTask'; review: LocalTaskReview }
  | ({ look: 'call' } & ApprovalQuestion)
);

export function approvalRequest(
  toolName: string,
  input: unknown,
  /** What the approval is bound to, unless the person has changed it. */
  commit: ApprovalBinding['commit'] = null,
  bots?: BotNames,
): ApprovalRequest {
  const asked = approvalQuestion(toolName, input, bots);
  const preview = connectedAppRequest(toolName, input, bots);
  if (preview) return { look: 'resource', question: asked.question, preview };
  const review = localCodeTaskReview(toolName, input, commit);
  if (review) return { look: 'localTask', question: asked.question, review };
  return { look: 'call', ...asked };
}
