import { z } from '@tovrane/shared/zod';
import type { CodingTaskProgress } from '../../messages/codingTaskProgress';

/** Left out when it can’t be read: the rest still says something. */
const text = z.string().optional().catch(undefined);

const CodingTaskProgressSchema = z.object({
  toolCallId: z.string().min(1),
  kind: z.enum(['started', 'step', 'waiting_local_permission', 'resumed', 'finished']),
  step: z.number(),
  maxSteps: z.number(),
  filesChangedCount: z.number().catch(0),
  modelLabel: text,
  toolName: text,
  target: text,
  action: text,
  file: text,
  status: text,
  connectorName: text,
  permissionToolCallId: text,
  title: text,
  toolKind: text,
  outcome: z.enum(['selected', 'cancelled']).optional().catch(undefined),
});

/** Coding tasks report how far they are in custom events of the run that started them. */
export function parseCodeTaskProgress(
  name: string,
  value: unknown,
): CodingTaskProgress | undefined {
  if (name !== 'tovrane.code_task.progress') return undefined;
  return CodingTaskProgressSchema.safeParse(value).data;
}
