import type { RequestPermissionRequest } from '@agentclientprotocol/sdk';
import { relativizeReportedPath, sanitizeOneLine } from './reportBounds';
import type { LocalPermissionRequest } from './workerMessages';

const MAX_OPTION_NAME_CHARS = 80;

export function normalizePermissionRequest(
  cwd: string,
  { sessionId, toolCall, options }: RequestPermissionRequest,
): LocalPermissionRequest {
  return {
    acpSessionId: sessionId,
    toolCallId: toolCall.toolCallId,
    title: sanitizeOneLine(toolCall.title ?? toolCall.name ?? 'Tool action'),
    toolKind: toolCall.kind ?? 'other',
    locations: (toolCall.locations ?? [])
      .map((location) => relativizeReportedPath(cwd, location.path))
      .filter(Boolean),
    options: options.map(({ optionId, name, kind }) => ({
      optionId,
      name: sanitizeOneLine(name, MAX_OPTION_NAME_CHARS),
      kind,
    })),
  };
}
