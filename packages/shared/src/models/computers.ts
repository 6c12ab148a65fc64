// The computers on which bots work, and the recordings made there.
import {
  CaptureLayerSchema,
  RecordingStateSchema,
  RecordingWarningSchema,
  SandboxStateSchema,
} from '../enums';
import { CuidSchema, DateTimeSchema, JsonSchema } from '../primitives';
import { z } from '../zod';

export const PortSchema = z.int().min(1).max(65535);

/** A computer on which one bot or several work. */
export const SandboxSchema = z.object({
  /** May read like a bot's id, and is none: start from the bot's `sandboxId`. */
  id: CuidSchema,
  userId: CuidSchema,
  sessionId: z.string().min(1).nullable(),
  containerId: z.string().min(1).nullable(),
  state: SandboxStateSchema,
  widthPx: z.int().positive(),
  heightPx: z.int().positive(),
  vncPort: PortSchema.nullable(),
  cdpPort: PortSchema.nullable(),
  bridgePort: PortSchema.nullable(),
  lastStartedAt: DateTimeSchema.nullable(),
  lastError: z.string().nullable(),
  /** Null means that no activity was noted, not that there was none. */
  lastActiveAt: DateTimeSchema.nullable(),
  /** A time in the past keeps nothing running. */
  keepRunningUntil: DateTimeSchema.nullable(),
});
export type Sandbox = z.infer<typeof SandboxSchema>;

/** The person showing a bot a task on its computer. */
export const RecordingSchema = z.object({
  id: CuidSchema,
  botId: CuidSchema,
  state: RecordingStateSchema,
  /** What the person said it should teach. */
  intent: z.string().nullable(),
  /** False when only the X11 layer could be captured. */
  cdpAvailable: z.boolean(),
  warning: RecordingWarningSchema.nullable(),
  /** Set when the recording FAILED. */
  error: z.string().nullable(),
  startedAt: DateTimeSchema,
  endedAt: DateTimeSchema.nullable(),
});
export type Recording = z.infer<typeof RecordingSchema>;

export const RecordingEventSchema = z.object({
  id: CuidSchema,
  recordingId: CuidSchema,
  /** Since the recording started. */
  tsOffsetMs: z.int().nonnegative(),
  layer: CaptureLayerSchema,
  /** An open set: click, type, navigate, input and others. */
  type: z.string().min(1),
  payload: JsonSchema,
  /** Set on clicks of the X11 layer only. */
  screenshotKey: z.string().min(1).nullable(),
  /** The same event as another layer captured it. */
  correlatedWithId: CuidSchema.nullable(),
});
export type RecordingEvent = z.infer<typeof RecordingEventSchema>;
