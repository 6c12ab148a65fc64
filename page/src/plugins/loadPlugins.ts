/*
 * Asks for the directory, the servers, the bots and one bot's plugins at the same time, and gives
 * them back together. If one request fails the whole load rejects, so there is never a partial
 * result.
 */
import type { Bot } from '@tovrane/shared/models';
import type { BotPlugin, McpDirectoryEntry, McpServerSummary } from '@tovrane/shared/rest';
import type { ApiClient } from '../api/ApiClient';
import { listBots } from '../api/bots';
import { listBotPlugins, listMcpDirectory, listMcpServers } from '../api/plugins';

export interface LoadedPlugins {
  directory: readonly McpDirectoryEntry[];
  servers: readonly McpServerSummary[];
  /** Null without a bot to ask about. */
  botPlugins: readonly BotPlugin[] | null;
  bots?: readonly Bot[];
}

export async function loadPlugins(client: ApiClient, botId: string | null): Promise<LoadedPlugins> {
  // Promise.all passes a plain null through, so no request for bot plugins goes out without a bot.
  const [directory, servers, botPlugins, bots] = await Promise.all([
    listMcpDirectory(client),
    listMcpServers(client),
    botId === null ? null : listBotPlugins(client, botId),
    listBots(client),
  ]);
  return { directory, servers, botPlugins, bots };
}
