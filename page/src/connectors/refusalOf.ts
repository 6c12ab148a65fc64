/*
 * Builds the response that refuses a prompt: not approved for a task, cancelled for a permission.
 */
import type { LocalConnectorPrompt, LocalConnectorPromptResponse } from '@tovrane/shared/bridge';

export const refusalOf = ({
  kind,
  requestId,
}: LocalConnectorPrompt): LocalConnectorPromptResponse =>
  kind === 'confirm_task'
    ? { kind, requestId, approved: false }
    : { kind, requestId, outcome: 'cancelled' };
