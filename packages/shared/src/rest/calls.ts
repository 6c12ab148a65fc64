// Voice calls. The orchestrator starts one and hands over a line to its speech provider.
import { CuidSchema, IsoDateTimeSchema } from '../primitives';
import { z } from '../zod';

const WssUrlSchema = z.url({ protocol: /^wss$/ });
const ConversationIdSchema = z.string().min(1).max(128);

/** What the voice agent is told for this one call. */
export const CallOverridesSchema = z.object({
  prompt: z.string().min(1).max(4000),
  firstMessage: z.string().min(1).max(200),
  voiceId: z.string().min(1).max(64),
  maxDurationSeconds: z.int().positive(),
  language: z
    .string()
    .regex(/^[a-z]{2}(?:-[a-z]{2})?$/)
    .optional(),
});
export type CallOverrides = z.infer<typeof CallOverridesSchema>;

export const ElevenLabsCallLineSchema = z.object({
  provider: z.literal('elevenlabs'),
  signedUrl: WssUrlSchema,
  overrides: CallOverridesSchema,
});
export type ElevenLabsCallLine = z.infer<typeof ElevenLabsCallLineSchema>;

/** The provider's own record, under its own names. */
export const FishCallSessionSchema = z.object({
  session_id: z.string().min(1).max(128),
  livekit_url: WssUrlSchema,
  token: z.string().min(1).max(8192),
  expires_at: z.string().min(1).max(64),
  max_duration_seconds: z.int().positive(),
  transport: z.literal('livekit'),
});
export type FishCallSession = z.infer<typeof FishCallSessionSchema>;

export const FishCallLineSchema = z.object({
  provider: z.literal('fish'),
  session: FishCallSessionSchema,
});
export type FishCallLine = z.infer<typeof FishCallLineSchema>;

export const CallLineSchema = z.discriminatedUnion('provider', [
  ElevenLabsCallLineSchema,
  FishCallLineSchema,
]);
export type CallLine = z.infer<typeof CallLineSchema>;

export const StartCallResponseSchema = z
  .object({
    callId: CuidSchema,
    maxDurationSeconds: z.int().positive().optional(),
    line: CallLineSchema.optional(),
    /** With `overrides`, the older form of an ElevenLabs line, for clients that know no `line`. */
    signedUrl: WssUrlSchema.optional(),
    overrides: CallOverridesSchema.optional(),
  })
  .refine(({ line, signedUrl, overrides }) => line !== undefined || (signedUrl && overrides), {
    error: 'No call line',
  });
export type StartCallResponse = z.infer<typeof StartCallResponseSchema>;

export const UpdateCallBodySchema = z
  .object({
    /** The speech provider's own id, known once the line is connected. */
    conversationId: ConversationIdSchema.optional(),
    ended: z.literal(true).optional(),
  })
  .refine(({ conversationId, ended }) => conversationId !== undefined || ended, {
    error: 'Nothing to update',
  });
export type UpdateCallBody = z.input<typeof UpdateCallBodySchema>;

export const VoiceCallSchema = z.object({
  id: CuidSchema,
  botId: CuidSchema,
  conversationId: ConversationIdSchema.nullable(),
  startedAt: IsoDateTimeSchema,
  /** Null while the call lasts. */
  endedAt: IsoDateTimeSchema.nullable(),
  durationSeconds: z.int().nonnegative().nullable(),
});
export type VoiceCall = z.infer<typeof VoiceCallSchema>;

export const VoiceCallResponseSchema = z.object({ call: VoiceCallSchema });
export type VoiceCallResponse = z.infer<typeof VoiceCallResponseSchema>;
