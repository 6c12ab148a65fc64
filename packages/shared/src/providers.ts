// Connections to model and speech providers, their models, and the account's settings.
import { ModelCapabilitiesSchema } from './agent';
import { LocaleSchema } from './locale';
import { CuidSchema, DateTimeSchema, TimezoneSchema } from './primitives';
import { z } from './zod';

/** "elevenlabs" and "fish" are speech keys: they have no models and answer no turn. */
export const ProviderKindSchema = z.enum([
  'openai',
  'anthropic',
  'openrouter',
  'custom',
  'tovrane',
  'elevenlabs',
  'fish',
]);
export type ProviderKind = z.infer<typeof ProviderKindSchema>;

/** The orchestrator makes its own "tovrane" connection; no client may. */
export const CreatableProviderKindSchema = ProviderKindSchema.exclude(['tovrane']);
export type CreatableProviderKind = z.infer<typeof CreatableProviderKindSchema>;

/** In the order in which the settings list their connections. */
export const FIXED_ENDPOINT_PROVIDER_KINDS = [
  'openai',
  'anthropic',
  'openrouter',
] as const satisfies readonly ProviderKind[];

export const ConnectionAuthKindSchema = z.enum(['api_key']);
export type ConnectionAuthKind = z.infer<typeof ConnectionAuthKindSchema>;

/** Only the models of an ACTIVE connection can run; the others are still listed. */
export const ConnectionStateSchema = z.enum(['ACTIVE', 'NEEDS_CREDENTIAL', 'DISABLED']);
export type ConnectionState = z.infer<typeof ConnectionStateSchema>;

export const ProviderEndpointSchema = z.string().min(1).max(2048).refine(isPlainHttpsAddress, {
  error: 'must be an absolute https:// URL with no credentials or fragment',
});

function isPlainHttpsAddress(text: string): boolean {
  let url: URL;
  try {
    url = new URL(text);
  } catch {
    return false;
  }
  return (
    url.protocol === 'https:' &&
    url.host !== '' &&
    url.username === '' &&
    url.password === '' &&
    url.hash === ''
  );
}

/** A model's id exactly as its provider writes it. */
export const UpstreamModelIdSchema = z
  .string()
  .min(1)
  .max(200)
  .regex(/^[A-Za-z0-9._\-/:]+$/, { error: 'must be a provider model id' });

export const ProviderModelSchema = z.object({
  /** What a bot stores to use this model. */
  id: CuidSchema,
  connectionId: CuidSchema,
  upstreamModelId: UpstreamModelIdSchema,
  label: z.string().min(1).max(128),
  /** In tokens. */
  contextWindow: z.int().positive(),
  capabilities: ModelCapabilitiesSchema,
  createdAt: DateTimeSchema,
});
export type ProviderModel = z.infer<typeof ProviderModelSchema>;

export const ProviderConnectionSchema = z.object({
  id: CuidSchema,
  userId: CuidSchema,
  kind: ProviderKindSchema,
  name: z.string().min(1).max(64),
  /** Set for "custom" only. */
  endpoint: ProviderEndpointSchema.nullable(),
  authKind: ConnectionAuthKindSchema,
  state: ConnectionStateSchema,
  /** No record carries the key itself, its length or any part of it. */
  hasCredential: z.boolean(),
  credentialSetAt: DateTimeSchema.nullable(),
  createdAt: DateTimeSchema,
  updatedAt: DateTimeSchema,
});
export type ProviderConnection = z.infer<typeof ProviderConnectionSchema>;

export const ProviderConnectionWithModelsSchema = ProviderConnectionSchema.extend({
  models: z.array(ProviderModelSchema),
});
export type ProviderConnectionWithModels = z.infer<typeof ProviderConnectionWithModelsSchema>;

export const MODEL_REF_DEFAULT = 'default';

/** A provider model's id, or "default" for the person's own default model. Opaque: never split it. */
export const ModelRefSchema = z.union([z.literal(MODEL_REF_DEFAULT), CuidSchema]);
export type ModelRef = z.infer<typeof ModelRefSchema>;

/** One entry of the model picker. */
export const ModelOptionSchema = z.object({
  /** What to store in a bot's `modelId`. */
  id: CuidSchema,
  connectionId: CuidSchema,
  connectionName: z.string().min(1).max(64),
  kind: ProviderKindSchema,
  upstreamModelId: UpstreamModelIdSchema,
  label: z.string().min(1).max(128),
  contextWindow: z.int().positive(),
  capabilities: ModelCapabilitiesSchema,
  /** False when the connection cannot serve a turn now. */
  available: z.boolean(),
  connectionState: ConnectionStateSchema,
});
export type ModelOption = z.infer<typeof ModelOptionSchema>;

export const ListModelOptionsResponseSchema = z.object({
  models: z.array(ModelOptionSchema),
  /** What "default" stands for, so that the picker never shows that word as a model. */
  defaultModelId: CuidSchema.nullable(),
});
export type ListModelOptionsResponse = z.infer<typeof ListModelOptionsResponseSchema>;

export const UserSettingsSchema = z.object({
  userId: CuidSchema,
  defaultModelId: CuidSchema.nullable(),
  /** Null lets each bot code with its own model. */
  codingModelId: CuidSchema.nullable().default(null),
  language: LocaleSchema.nullable(),
  timezone: TimezoneSchema.nullable(),
  systemLanguage: LocaleSchema.nullable(),
  systemTimezone: TimezoneSchema.nullable(),
  updatedAt: DateTimeSchema,
});
export type UserSettings = z.infer<typeof UserSettingsSchema>;
