// What a bot remembers, one belief a row.
import { CuidSchema, IsoDateTimeSchema } from '../primitives';
import { QueryBooleanSchema } from '../query';
import { z } from '../zod';

export const MemoryQuerySchema = z.object({
  botId: CuidSchema.optional(),
  /** Without it, what was superseded or forgotten is left out. */
  includeInactive: QueryBooleanSchema.optional(),
});
export type MemoryQuery = z.infer<typeof MemoryQuerySchema>;

export const MemoryKindSchema = z.enum([
  'PREFERENCE',
  'CONVENTION',
  'FACT',
  'DECISION',
  'TASK_STATE',
  'RESOURCE',
]);
export type MemoryKind = z.infer<typeof MemoryKindSchema>;

export const MemorySourceSchema = z.enum(['TOLD', 'DISTILLED', 'OBSERVED', 'IMPORTED']);
export type MemorySource = z.infer<typeof MemorySourceSchema>;

export const MemoryStatusSchema = z.enum(['CANDIDATE', 'ACTIVE', 'SUPERSEDED', 'FORGOTTEN']);
export type MemoryStatus = z.infer<typeof MemoryStatusSchema>;

export const MemoryRowSchema = z.object({
  id: CuidSchema,
  /** Null for what every bot is shown. */
  botId: CuidSchema.nullable(),
  kind: MemoryKindSchema,
  source: MemorySourceSchema,
  status: MemoryStatusSchema,
  text: z.string(),
  /** Why a DECISION was made, or where an OBSERVED claim comes from. */
  detail: z.string().nullable(),
  /** Where an OBSERVED claim was read, when that was not a message. */
  sourceRef: z.string().nullable(),
  messageId: CuidSchema.nullable(),
  supersededById: CuidSchema.nullable(),
  confirmations: z.int().positive(),
  useCount: z.int().nonnegative(),
  lastUsedAt: IsoDateTimeSchema.nullable(),
  createdAt: IsoDateTimeSchema,
  updatedAt: IsoDateTimeSchema,
});
export type MemoryRow = z.infer<typeof MemoryRowSchema>;

export const MemoryResponseSchema = z.object({ rows: z.array(MemoryRowSchema) });
export type MemoryResponse = z.infer<typeof MemoryResponseSchema>;

export const UpdateMemoryBodySchema = z.strictObject({ text: z.string().trim().min(1).max(300) });
export type UpdateMemoryBody = z.input<typeof UpdateMemoryBodySchema>;
