/*
 * Each function takes the client, picks a route and returns a promise of the answer, with no state
 * kept here. The deletes go through untilGone, and the model list is read with a schema of its
 * own; the rest rely on the route's contract.
 */
import { ListModelOptionsResponseSchema, ModelOptionSchema } from '@tovrane/shared/providers';
// The crew: its bots and groups, what they may use, and the messages between them.
import {
  API_ROUTES,
  type CreateBotBody,
  type CreateBotGroupBody,
  type UpdateBotBody,
  type UpdateBotGroupBody,
} from '@tovrane/shared/rest';
import { readableItems } from '@tovrane/shared/zod';
import type { ApiClient } from './ApiClient';
import { untilGone } from './untilGone';

const { bots, groups, models, tools } = API_ROUTES;

export const listBots = (client: ApiClient) => client.request(bots.list);

export const createBot = (client: ApiClient, body: CreateBotBody) =>
  client.request(bots.create, { body });

export const updateBot = (client: ApiClient, id: string, body: UpdateBotBody) =>
  client.request(bots.update, { params: { id }, body });

export const duplicateBot = (client: ApiClient, id: string) =>
  client.request(bots.duplicate, { params: { id } });

/**
 * Passed as a function, so that nothing is sent until untilGone calls it.
 */
export const deleteBot = (client: ApiClient, id: string) =>
  untilGone(() => client.request(bots.remove, { params: { id } }));

/**
 * Marks as read unless told otherwise: the flag is sent only when true, and reading sends the body
 * {}.
 */
export const markBotRead = (client: ApiClient, id: string, unread = false) =>
  client.request(bots.markRead, { params: { id }, body: unread ? { unread } : {} });

export const listGroups = (client: ApiClient) => client.request(groups.list);

export const createGroup = (client: ApiClient, body: CreateBotGroupBody) =>
  client.request(groups.create, { body });

export const updateGroup = (client: ApiClient, id: string, body: UpdateBotGroupBody) =>
  client.request(groups.update, { params: { id }, body });

export const deleteGroup = (client: ApiClient, id: string) =>
  untilGone(() => client.request(groups.remove, { params: { id } }));

/** A connection of a kind that only a newer orchestrator has takes no other's models away. */
const ReadableModelsSchema = ListModelOptionsResponseSchema.extend({
  models: readableItems(ModelOptionSchema),
});

/**
 * This schema takes the place of the contract's own in ApiClient.request, where a single model
 * that didn't fit would fail the whole list.
 */
export const listModels = (client: ApiClient) =>
  client.request(models, { schema: ReadableModelsSchema });

export const listTools = (client: ApiClient, signal?: AbortSignal) =>
  client.request(tools.list, { signal });

export const listBotWorkflows = (client: ApiClient, id: string, signal?: AbortSignal) =>
  client.request(bots.workflows, { params: { id }, signal });

/**
 * Without a chainId the body goes out as {}, since JSON.stringify leaves out undefined properties.
 */
export const stopBotWorkflow = (client: ApiClient, id: string, chainId?: string) =>
  client.request(bots.stopWorkflow, { params: { id }, body: { chainId } });

export const wrapUpBotWorkflow = (client: ApiClient, id: string, chainId?: string) =>
  client.request(bots.wrapUpWorkflow, { params: { id }, body: { chainId } });
