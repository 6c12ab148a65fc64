import { API_ROUTES, type InstallMcpServerBody, type PluginAccess } from '@tovrane/shared/rest';
import type { ApiClient } from './ApiClient';

const { bots, mcp } = API_ROUTES;

export const listMcpDirectory = (client: ApiClient) => client.request(mcp.directory);

export const listMcpServers = (client: ApiClient) => client.request(mcp.servers);

export const installMcpServer = (client: ApiClient, body: InstallMcpServerBody) =>
  client.request(mcp.install, { body });

export const setMcpServerCredential = (client: ApiClient, id: string, bearerToken: string) =>
  client.request(mcp.setCredential, { params: { id }, body: { bearerToken } });

export const uninstallMcpServer = (client: ApiClient, id: string) =>
  client.request(mcp.uninstall, { params: { id } });

export const connectMcpServer = (client: ApiClient, id: string) =>
  client.request(mcp.connect, { params: { id } });

export const refreshMcpServerTools = (client: ApiClient, id: string) =>
  client.request(mcp.refreshTools, { params: { id } });

export const setMcpServerAccess = (client: ApiClient, id: string, body: PluginAccess) =>
  client.request(mcp.setAccess, { params: { id }, body });

export const listBotPlugins = (client: ApiClient, botId: string) =>
  client.request(bots.plugins, { params: { id: botId } });

export const setBotPlugins = (client: ApiClient, botId: string, serverIds: Iterable<string>) =>
  client.request(bots.setPlugins, {
    params: { id: botId },
    body: { serverIds: [...serverIds] },
  });
