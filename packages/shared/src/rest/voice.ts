// Dictation, voice notes and the voices in which bots speak.
import { z } from '../zod';
import { AttachmentUploadResponseSchema } from './attachments';

export const VoiceTranscriptionResponseSchema = z.object({
  text: z.string(),
  /** The language recognised, when the speech engine tells it. */
  languageCode: z.string().min(1).max(16).nullable(),
});
export type VoiceTranscriptionResponse = z.infer<typeof VoiceTranscriptionResponseSchema>;

export const VoiceNoteResponseSchema = z.object({
  attachment: AttachmentUploadResponseSchema,
  transcript: z.string(),
});
export type VoiceNoteResponse = z.infer<typeof VoiceNoteResponseSchema>;

const VoiceIdSchema = z.string().min(1).max(64);

export const VoiceOptionSchema = z.object({
  id: VoiceIdSchema,
  name: z.string().min(1).max(200),
  /** A sample at the speech provider: fetch it only when the person asks to hear it. */
  previewUrl: z
    .url({ protocol: /^https$/ })
    .max(2048)
    .optional(),
});
export type VoiceOption = z.infer<typeof VoiceOptionSchema>;

export const VoiceListResponseSchema = z.object({
  voices: z.array(VoiceOptionSchema),
  defaultVoiceId: VoiceIdSchema,
});
export type VoiceListResponse = z.infer<typeof VoiceListResponseSchema>;

export const VoiceProviderSchema = z.enum(['elevenlabs', 'fish']);
export type VoiceProvider = z.infer<typeof VoiceProviderSchema>;

export const VoiceStatusResponseSchema = z.object({
  /** Whether the orchestrator can do voice at all. */
  configured: z.boolean(),
  provider: VoiceProviderSchema.default('elevenlabs'),
});
export type VoiceStatusResponse = z.infer<typeof VoiceStatusResponseSchema>;
