import { API_ROUTES } from '@tovrane/shared/rest';
import type { ApiClient } from './ApiClient';

const { memory, memoryUpdate, memoryRemove } = API_ROUTES;

export const listMemories = (client: ApiClient, botId: string) =>
  client.request(memory, { query: { botId } });

export const updateMemory = (client: ApiClient, id: string, text: string) =>
  client.request(memoryUpdate, { params: { id }, body: { text } });

export const deleteMemory = (client: ApiClient, id: string) =>
  client.request(memoryRemove, { params: { id } });
