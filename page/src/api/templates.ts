import { API_ROUTES } from '@tovrane/shared/rest';
import type { TemplateInstallBody } from '@tovrane/shared/templates';
import type { ApiClient } from './ApiClient';

const { templates } = API_ROUTES;

export const listTemplates = (client: ApiClient) => client.request(templates.list);

export const installTemplate = (client: ApiClient, body: TemplateInstallBody) =>
  client.request(templates.install, { body });
