import { asPlainObject, parseJsonString, type PlainObject } from '../messages/jsonValues';
import { oncePerObject } from '../messages/oncePerObject';
import type { PartRenderContext, ShownToolStatus } from '../messages/partRenderers';
import type { ToolCallRow } from '../messages/transcriptRow';
import { nativeTool } from './model/nativeTools';

/** How a call is shown. Many tools tell of a failure inside an answer that looks fine. */
export function toolCallOutcome(
  row: ToolCallRow,
  context?: Pick<PartRenderContext, 'streaming' | 'pendingToolCalls'>,
): ShownToolStatus {
  const isOpen = row.status === 'running' || row.status === 'awaiting-approval';
  // Nothing will come any more of a call that its message has left behind.
  if (context && !context.streaming && isOpen && !context.pendingToolCalls.has(row.toolCallId)) {
    return 'incomplete';
  }
  return row.status === 'ok' ? answeredOutcome(row) : row.status;
}

type Outcome = 'ok' | 'error' | 'incomplete';

const answeredOutcome = oncePerObject(({ toolName, output }: ToolCallRow): Outcome => {
  const answer = parseJsonString(output);
  const record = asPlainObject(answer);
  if (record?.isError === true) return 'error';
  if (toolName.includes('__') && record?.successful === false) return 'error';
  if (toolName === 'local_code_task' && record) return localTaskOutcome(record);
  return typeof answer === 'string' ? toldOutcome(toolName, answer) : 'ok';
});

/** A task on the person's own computer is told of in a record, with its words inside. */
function localTaskOutcome({ outcome, output }: PlainObject): Outcome {
  const status = asPlainObject(outcome)?.status;
  const text = asPlainObject(output)?.text;
  if (status === 'refused') return 'error';
  const told = typeof text === 'string' ? toldOutcome('local_code_task', text) : 'ok';
  return told === 'ok' && status === 'uncertain' ? 'incomplete' : told;
}

function toldOutcome(toolName: string, text: string): Outcome {
  const native = nativeTool(toolName);
  if (native?.cutShort?.test(text)) return 'incomplete';
  const isOnComputer = native?.kind === 'computer' || native?.kind === 'file';
  const hasFailed =
    text.startsWith('INVALID_ARGUMENTS: ') ||
    (toolName.includes('__') && text.startsWith('The tool reported an error.\n')) ||
    (toolName.startsWith('browser_') &&
      text.startsWith(`${toolName.slice('browser_'.length)} failed:`)) ||
    (isOnComputer &&
      [`${toolName} failed:`, `${toolName} refused:`].some((start) => text.startsWith(start))) ||
    native?.failed?.test(text);
  return hasFailed ? 'error' : 'ok';
}
