// Model providers' connections, keys and models, as a person changes them.
import { ModelCapabilitiesSchema } from '../agent';
import {
  ConnectionStateSchema,
  CreatableProviderKindSchema,
  ProviderConnectionWithModelsSchema,
  ProviderEndpointSchema,
  UpstreamModelIdSchema,
} from '../providers';
import { updateBody } from '../update-body';
import { z } from '../zod';

const ConnectionNameSchema = z.string().min(1).max(64);

/**
 * Two lengths count here: `min` and `max` measure the text as typed, the refinement measures it
 * without surrounding blanks. Eight blanks and a "k" are 9 characters and pass `min`, yet trim to
 * 1 and are refused. The trimmed text serves the check only; parsing returns the key with its
 * blanks.
 */
export const ProviderApiKeySchema = z
  .string()
  .min(8)
  .max(512)
  .refine((key) => key.trim().length >= 8, { error: 'must not be blank' });

/**
 * Comparing two booleans covers both directions at once: 'custom' with an endpoint gives true ===
 * true, a built-in kind without one gives false === false, and either mixture is refused. The
 * issue has no path, so it belongs to the body as a whole.
 */
export const CreateProviderConnectionBodySchema = z
  .object({
    kind: CreatableProviderKindSchema,
    name: ConnectionNameSchema,
    endpoint: ProviderEndpointSchema.optional(),
    /** May follow later. */
    apiKey: ProviderApiKeySchema.optional(),
  })
  .refine(({ kind, endpoint }) => (kind === 'custom') === (endpoint !== undefined), {
    error: 'endpoint is required for a custom connection and not accepted for a built-in one',
  });
export type CreateProviderConnectionBody = z.input<typeof CreateProviderConnectionBodySchema>;

/**
 * Fields may be sent singly, as { state: 'DISABLED' } is. The kind is no field here, so the rule
 * that pairs it with an endpoint is not part of this schema.
 */
export const UpdateProviderConnectionBodySchema = updateBody({
  name: ConnectionNameSchema,
  endpoint: ProviderEndpointSchema,
  // Only the credential routes say that a key is missing, so that none is
  // reported as removed while it is still stored.
  state: ConnectionStateSchema.exclude(['NEEDS_CREDENTIAL']),
});
export type UpdateProviderConnectionBody = z.input<typeof UpdateProviderConnectionBodySchema>;

export const SetProviderCredentialBodySchema = z.object({ apiKey: ProviderApiKeySchema });
export type SetProviderCredentialBody = z.input<typeof SetProviderCredentialBodySchema>;

export const CreateProviderModelBodySchema = z.object({
  upstreamModelId: UpstreamModelIdSchema,
  label: z.string().min(1).max(128),
  contextWindow: z.int().positive().max(100_000_000),
  capabilities: ModelCapabilitiesSchema,
});
export type CreateProviderModelBody = z.input<typeof CreateProviderModelBodySchema>;

/**
 * Built from the shape for creating, so both share their limits, and a field added there can be
 * changed here as well.
 */
export const UpdateProviderModelBodySchema = updateBody(CreateProviderModelBodySchema.shape);
export type UpdateProviderModelBody = z.input<typeof UpdateProviderModelBodySchema>;

export const ListProviderConnectionsResponseSchema = z.object({
  connections: z.array(ProviderConnectionWithModelsSchema),
});
export type ListProviderConnectionsResponse = z.infer<typeof ListProviderConnectionsResponseSchema>;
