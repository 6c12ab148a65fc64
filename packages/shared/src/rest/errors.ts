// How a failed call is answered, and the codes that a client tells apart.
import { JsonSchema } from '../primitives';
import { z } from '../zod';

/** The body of every answer with a failure status. */
export const ApiErrorSchema = z.object({
  statusCode: z.int().min(100).max(599),
  code: z.string().min(1),
  message: z.string(),
  detail: JsonSchema.optional(),
});
export type ApiError = z.infer<typeof ApiErrorSchema>;

/** 503: the host already runs as many computers as it can. */
export const SANDBOX_CAPACITY_CODE = 'SANDBOX_CAPACITY';

/** 503: the one failure whose message is written for the person and shown as it stands. */
export const SERVER_MISCONFIGURED_CODE = 'SERVER_MISCONFIGURED';

/** 409: bots still work on the computer, or another save or restore is under way. */
export const COMPUTER_BUSY_CODE = 'COMPUTER_BUSY';

/** 409: the snapshot that a save or restore needs is gone. */
export const SNAPSHOT_UNAVAILABLE_CODE = 'SNAPSHOT_UNAVAILABLE';
