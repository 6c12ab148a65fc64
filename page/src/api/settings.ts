import { API_ROUTES, type UpdateUserSettingsBody } from '@tovrane/shared/rest';
import type { ApiClient } from './ApiClient';

export async function getUserSettings(client: ApiClient, signal?: AbortSignal) {
  const { settings } = await client.request(API_ROUTES.settings.get, { signal });
  return settings;
}

export async function updateUserSettings(client: ApiClient, body: UpdateUserSettingsBody) {
  const { settings } = await client.request(API_ROUTES.settings.update, { body });
  return settings;
}
