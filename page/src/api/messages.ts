import { API_ROUTES } from '@tovrane/shared/rest';
import type { ApiClient } from './ApiClient';

const { bots } = API_ROUTES;

/** With `forget`, the bot also loses what it learned from the message. */
export const deleteBotMessage = (
  client: ApiClient,
  id: string,
  messageId: string,
  forget: boolean,
) => client.request(bots.deleteMessage, { params: { id, messageId }, query: { forget } });

export const clearBotMessages = (client: ApiClient, id: string, forget: boolean) =>
  client.request(bots.clearMessages, { params: { id }, query: { forget } });

export const startBotTopic = (client: ApiClient, id: string) =>
  client.request(bots.startTopic, { params: { id } });
