import { ProviderKindSchema } from '@tovrane/shared/providers';
import {
  API_ROUTES,
  ListProviderConnectionsResponseSchema,
  type CreateProviderConnectionBody,
  type CreateProviderModelBody,
  type SetProviderCredentialBody,
  type UpdateProviderConnectionBody,
  type UpdateProviderModelBody,
} from '@tovrane/shared/rest';
import { z } from '@tovrane/shared/zod';
import type { ApiClient } from './ApiClient';

const { providers } = API_ROUTES;

const UnknownKindSchema = z.object({
  kind: z.string().refine((kind) => !ProviderKindSchema.safeParse(kind).success),
});

/**
 * Leaves out the connections of a kind that a newer orchestrator has and we don't:
 * refusing the list for them would take the known ones away too.
 */
const tolerantConnectionsSchema = z.preprocess((answer) => {
  const list = z.object({ connections: z.array(z.unknown()) }).safeParse(answer);
  if (!list.success) return answer;
  const connections = list.data.connections.filter(
    (connection) => !UnknownKindSchema.safeParse(connection).success,
  );
  return { connections };
}, ListProviderConnectionsResponseSchema);

export const listProviderConnections = (client: ApiClient) =>
  client.request(providers.list, { schema: tolerantConnectionsSchema });

export const createProviderConnection = (client: ApiClient, body: CreateProviderConnectionBody) =>
  client.request(providers.create, { body });

export const updateProviderConnection = (
  client: ApiClient,
  id: string,
  body: UpdateProviderConnectionBody,
) => client.request(providers.update, { params: { id }, body });

export const deleteProviderConnection = (client: ApiClient, id: string) =>
  client.request(providers.remove, { params: { id } });

export const setProviderCredential = (
  client: ApiClient,
  id: string,
  body: SetProviderCredentialBody,
) => client.request(providers.setCredential, { params: { id }, body });

export const clearProviderCredential = (client: ApiClient, id: string) =>
  client.request(providers.clearCredential, { params: { id } });

export const createProviderModel = (client: ApiClient, id: string, body: CreateProviderModelBody) =>
  client.request(providers.createModel, { params: { id }, body });

export const updateProviderModel = (
  client: ApiClient,
  modelId: string,
  body: UpdateProviderModelBody,
) => client.request(providers.updateModel, { params: { modelId }, body });

export const deleteProviderModel = (client: ApiClient, modelId: string) =>
  client.request(providers.removeModel, { params: { modelId } });
