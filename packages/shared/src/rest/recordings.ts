// Recordings on a bot's computer, from which the orchestrator drafts skills.
import { RecordingStateSchema, RecordingWarningSchema } from '../enums';
import { CuidSchema } from '../primitives';
import { z } from '../zod';

export const StartRecordingBodySchema = z.object({
  /** What the person means to teach. */
  intent: z.string().optional(),
});
export type StartRecordingBody = z.input<typeof StartRecordingBodySchema>;

export const StartRecordingResponseSchema = z.object({ recordingId: CuidSchema });
export type StartRecordingResponse = z.infer<typeof StartRecordingResponseSchema>;

/** Frames carry a recording's id and state only: `warning` and `error` are read here. */
export const RecordingStatusResponseSchema = z.object({
  id: CuidSchema,
  state: RecordingStateSchema,
  intent: z.string().nullable(),
  /** Whether the browser's own events could be captured. */
  cdpAvailable: z.boolean(),
  warning: RecordingWarningSchema.nullable(),
  error: z.string().nullable(),
  /** Events captured so far. */
  counts: z.object({
    x11: z.int().nonnegative(),
    cdp: z.int().nonnegative(),
    atspi: z.int().nonnegative(),
  }),
  /** The draft compiled from the recording. */
  skillId: CuidSchema.nullable(),
});
export type RecordingStatusResponse = z.infer<typeof RecordingStatusResponseSchema>;
