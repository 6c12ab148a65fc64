import { AttachmentSchema } from '../models';
import { z } from '../zod';

/** The largest file that goes up or comes down. */
export const ATTACHMENT_MAX_BYTES = 25 * 1024 * 1024;

/** No message has claimed the file yet. */
export const AttachmentUploadResponseSchema = AttachmentSchema.omit({ messageId: true });
export type AttachmentUploadResponse = z.infer<typeof AttachmentUploadResponseSchema>;
