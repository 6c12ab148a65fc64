import { API_ROUTES } from '@tovrane/shared/rest';
import type { ApiClient } from './ApiClient';

const { telegram } = API_ROUTES;

export const getTelegramStatus = (client: ApiClient, signal?: AbortSignal) =>
  client.request(telegram.status, { signal });

export const linkTelegram = (client: ApiClient) => client.request(telegram.link);

export const registerTelegramBot = (client: ApiClient, token: string) =>
  client.request(telegram.registerBot, { body: { token } });

export const confirmTelegram = (client: ApiClient) => client.request(telegram.confirm);

export const disconnectTelegram = (client: ApiClient) => client.request(telegram.disconnect);
