import type { PartRenderContext } from '../messages/partRenderers';
import { safeStringify } from '../messages/toolText';
import type { ToolCallRow } from '../messages/transcriptRow';
import { connectedAppPreview } from './preview/connectedAppPreview';
import { toolCallOutcome } from './toolCallOutcome';

export interface RepeatedCall {
  /** The last attempt. */
  row: ToolCallRow;
  count: number;
}

/** Shows what a bot made in several attempts once, where its last attempt stands. */
export function collapseRepeatedCalls(
  rows: readonly ToolCallRow[],
  context: PartRenderContext,
): RepeatedCall[] {
  let results: (RepeatedCall & Result)[] = [];
  for (const row of rows) {
    const result = resultOf(row, context);
    const attempt = results.find((earlier) => isAttemptAt(result, earlier));
    const count = (attempt?.count ?? 0) + 1;
    results = [...results.filter((earlier) => earlier !== attempt), { row, count, ...result }];
  }
  return results.map(({ row, count }) => ({ row, count }));
}

interface Result {
  /** Two emails are one when they have the same subject and go to the same people. */
  key: string;
  fileId: string | undefined;
}

function resultOf(row: ToolCallRow, context: PartRenderContext): Result {
  const { toolName, input, output } = row;
  const preview = connectedAppPreview(toolName, input, output, toolCallOutcome(row, context));
  const fileId = preview?.fileId ?? preview?.url;
  if (!preview) return { key: safeStringify([toolName, input]), fileId };
  const addresses = preview.kind === 'email' ? preview.fields.map(({ value }) => value) : [];
  return { key: safeStringify([toolName, preview.title, ...addresses]), fileId };
}

/** An attempt that made no file may have led to one; two files of one title stay two. */
const isAttemptAt = (result: Result, earlier: Result) =>
  earlier.key === result.key && (earlier.fileId ?? result.fileId) === result.fileId;
