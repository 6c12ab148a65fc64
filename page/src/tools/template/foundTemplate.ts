import { TemplateSchema, type Template } from '@tovrane/shared/templates';
import { oncePerObject } from '../../messages/oncePerObject';
import type { ToolCallRow } from '../../messages/transcriptRow';
import { nativeTool } from '../model/nativeTools';
import { toolCallOutcome } from '../toolCallOutcome';

/** The template that a call has found; null when its answer is none, undefined for any other call. */
export const foundTemplate = oncePerObject((row: ToolCallRow): Template | null | undefined =>
  nativeTool(row.toolName)?.card === 'template' && toolCallOutcome(row) === 'ok'
    ? parseTemplate(row.output)
    : undefined,
);

function parseTemplate(output = ''): Template | null {
  try {
    return TemplateSchema.safeParse(JSON.parse(output)).data ?? null;
  } catch {
    return null;
  }
}
