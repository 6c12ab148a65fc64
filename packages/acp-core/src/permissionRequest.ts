// One request makes two records: what the orchestrator is told of it, and the question, which
// stays on this computer.
import type { PermissionOption } from '@agentclientprotocol/sdk';
import { actionDetails, titleOf } from './actionDetails';
import type { CallDetails } from './callDetails';
import { withoutLocalPaths } from './localPaths';
import { relativizeReportedPath, sanitizeOneLine } from './reportBounds';
import type { LocalPermissionRequest } from './workerMessages';

const MAX_OPTION_NAME_CHARS = 80;

export function normalizePermissionRequest(
  cwd: string,
  acpSessionId: string,
  toolCall: CallDetails,
  options: readonly PermissionOption[],
): LocalPermissionRequest {
  const locations = (toolCall.locations ?? []).map((location) => location.path);
  return {
    acpSessionId,
    toolCallId: toolCall.toolCallId,
    title: sanitizeOneLine(withoutLocalPaths(cwd, titleOf(toolCall), locations)),
    toolKind: toolCall.kind ?? 'other',
    locations: locations.map((file) => relativizeReportedPath(cwd, file)).filter(Boolean),
    options: options.map(normalizeOption),
    ...actionDetails(cwd, toolCall),
  };
}

function normalizeOption({ optionId, name: wholeName, kind }: PermissionOption) {
  const name = sanitizeOneLine(wholeName, MAX_OPTION_NAME_CHARS);
  return { optionId, name, ...(name !== wholeName && { wholeName }), kind };
}
