// A bot's computer, and the snapshot that keeps the account's own.
import { SandboxStateSchema } from '../enums';
import { CuidSchema, IsoDateTimeSchema } from '../primitives';
import { z } from '../zod';

export const SandboxStatusResponseSchema = z.object({
  botId: CuidSchema,
  state: SandboxStateSchema,
  widthPx: z.int().positive(),
  heightPx: z.int().positive(),
  lastError: z.string().nullable(),
});
export type SandboxStatusResponse = z.infer<typeof SandboxStatusResponseSchema>;

export const ComputerSnapshotSchema = z.object({
  takenAt: IsoDateTimeSchema,
  /** Null until the hosting provider has measured it. */
  sizeBytes: z.int().nonnegative().nullable(),
  /** Null when the provider sets no end. */
  expiresAt: IsoDateTimeSchema.nullable(),
});
export type ComputerSnapshot = z.infer<typeof ComputerSnapshotSchema>;

export const ComputerSnapshotActivitySchema = z.enum(['SAVING', 'RESTORING']);
export type ComputerSnapshotActivity = z.infer<typeof ComputerSnapshotActivitySchema>;

export const ComputerSnapshotFailureSchema = z.enum(['SAVE_FAILED', 'RESTORE_FAILED']);
export type ComputerSnapshotFailure = z.infer<typeof ComputerSnapshotFailureSchema>;

export const ComputerSnapshotStatusResponseSchema = z.object({
  /** Whether this orchestrator can keep snapshots at all. */
  supported: z.boolean(),
  snapshot: ComputerSnapshotSchema.nullable(),
  activity: ComputerSnapshotActivitySchema.nullable(),
  lastError: ComputerSnapshotFailureSchema.nullable(),
});
export type ComputerSnapshotStatusResponse = z.infer<typeof ComputerSnapshotStatusResponseSchema>;
