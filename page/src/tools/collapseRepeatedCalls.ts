import type { PartContext } from '../messages/partRenderers';
import { safeStringify } from '../messages/toolText';
import type { ToolCallRow } from '../messages/transcriptRow';
import { toolCallOutcome } from './model/toolCallOutcome';
import { connectedAppPreview } from './preview/connectedAppPreview';

export interface RepeatedCall {
  /** The last attempt. */
  row: ToolCallRow;
  count: number;
}

/** Shows what a bot made in several attempts once, where its last attempt stands. */
export function collapseRepeatedCalls(
  rows: readonly ToolCallRow[],
  context: PartContext,
): RepeatedCall[] {
  const calls = new Map<string, RepeatedCall>();
  for (const row of rows) {
    const key = resultKey(row, context);
    const count = (calls.get(key)?.count ?? 0) + 1;
    calls.delete(key);
    calls.set(key, { row, count });
  }
  return [...calls.values()];
}

/** Two emails are one when they have the same subject and go to the same people. */
function resultKey(row: ToolCallRow, context: PartContext): string {
  const { toolName, input, output } = row;
  const preview = connectedAppPreview(toolName, input, output, toolCallOutcome(row, context));
  if (!preview) return safeStringify([toolName, input]);
  const addresses = preview.kind === 'email' ? preview.fields.map(({ value }) => value) : [];
  return safeStringify([toolName, preview.title, ...addresses]);
}
