import type { RequestPermissionRequest, ToolCallUpdate } from '@agentclientprotocol/sdk';
import { relativizeReportedPath, sanitizeOneLine } from './reportBounds';
import type { LocalPermissionRequest } from './workerMessages';

const MAX_OPTION_NAME_CHARS = 80;

/** What a question about a call needs to say. */
type CallDetails = Pick<
  ToolCallUpdate,
  'toolCallId' | 'title' | 'name' | 'kind' | 'rawInput' | 'locations'
>;

/** Agents say only once what a call does, and later only what has changed, or nothing but its id. */
export const withUpdate = (known: CallDetails | undefined, update: CallDetails): CallDetails => ({
  toolCallId: update.toolCallId,
  title: update.title?.trim() ? update.title : known?.title,
  name: update.name ?? known?.name,
  kind: update.kind ?? known?.kind,
  rawInput: update.rawInput ?? known?.rawInput,
  locations: update.locations ?? known?.locations,
});

export function normalizePermissionRequest(
  cwd: string,
  { sessionId, toolCall, options }: RequestPermissionRequest,
): LocalPermissionRequest {
  const title = [toolCall.title, toolCall.name].find((text) => text?.trim()) ?? 'Tool action';
  const command = commandOf(toolCall.rawInput);
  const isNamed = !command || [command, `\`${command}\``].includes(title);
  return {
    acpSessionId: sessionId,
    toolCallId: toolCall.toolCallId,
    title: sanitizeOneLine(title),
    action: isNamed ? title : `${title}\n${command}`,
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

/** Some titles only say that something is run. What it is stands in the call's input. */
function commandOf(rawInput: unknown): string {
  const command: unknown = Object(rawInput).command;
  if (Array.isArray(command)) return command.join(' ');
  return typeof command === 'string' ? command : '';
}
