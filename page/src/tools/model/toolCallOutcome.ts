import { oncePerObject } from '../../messages/oncePerObject';
import type { PartContext, ShownToolStatus } from '../../messages/partRenderers';
import type { ToolCallRow } from '../../messages/transcriptRow';
import { ownToolKind } from './describeTool';
import { asPlainObject, parseJsonString } from './jsonValues';

/** How a call is shown. Many tools tell of a failure inside an answer that looks fine. */
export function toolCallOutcome(
  row: ToolCallRow,
  context?: Pick<PartContext, 'streaming' | 'pendingToolCalls'>,
): ShownToolStatus {
  const isOpen =
    row.status === 'running' ||
    (row.status === 'awaiting-approval' && !context?.pendingToolCalls.has(row.toolCallId));
  // Nothing will come any more of a call that its message has left behind.
  if (context && !context.streaming && isOpen) return 'incomplete';
  return row.status === 'ok' ? answeredOutcome(row) : row.status;
}

type Outcome = 'ok' | 'error' | 'incomplete';

const answeredOutcome = oncePerObject(({ toolName, output }: ToolCallRow): Outcome => {
  const answer = parseJsonString(output);
  const record = asPlainObject(answer);
  if (record?.isError === true) return 'error';
  if (toolName.includes('__') && record?.successful === false) return 'error';
  if (toolName === 'local_code_task' && record) return localTaskOutcome(record);
  if (typeof answer !== 'string') return 'ok';
  const cancelled = CANCELLED_TEXTS.get(toolName);
  if (cancelled && answer.startsWith(cancelled)) return 'incomplete';
  return tellsOfFailure(toolName, answer) ? 'error' : 'ok';
});

function localTaskOutcome(record: Readonly<Record<string, unknown>>): Outcome {
  const status = asPlainObject(record.outcome)?.status;
  const said = asPlainObject(record.output)?.text;
  const text = typeof said === 'string' ? said : '';
  if (status === 'refused') return 'error';
  if (/^local_code_task · (?:cancelled|interrupted)/.test(text)) return 'incomplete';
  if (/^local_code_task (?:· failed|refused)/.test(text)) return 'error';
  return status === 'uncertain' ? 'incomplete' : 'ok';
}

/** How a tool's answer begins when the end of the turn cut it short. */
const CANCELLED_TEXTS = new Map([
  ['shell', 'shell: the turn was cancelled'],
  ['code_task', 'code_task · cancelled'],
  ['process_start', 'process_start: the turn was cancelled'],
  ['process_output', 'process_output: stopped waiting because the turn was cancelled'],
]);

function tellsOfFailure(name: string, text: string): boolean {
  const begins = (...beginnings: string[]) =>
    beginnings.some((beginning) => text.startsWith(beginning));
  if (begins('INVALID_ARGUMENTS: ')) return true;
  if (name.includes('__') && begins('The tool reported an error.\n')) return true;
  if (name === 'code_task' && begins('code_task · failed', 'code_task · stalled')) return true;
  if (name.startsWith('browser_') && begins(`${name.slice('browser_'.length)} failed:`)) {
    return true;
  }
  if (
    name === 'shell' &&
    /^(?:exit [1-9]\d*(?!\w)|shell: the command was still running|shell ".*" failed:)/.test(text)
  ) {
    return true;
  }
  const isOnComputer = ['computer', 'file'].includes(ownToolKind(name));
  return (
    (isOnComputer || name === 'present_visual') && begins(`${name} failed:`, `${name} refused:`)
  );
}
