// Whether the tools that a template can use are connected.
import type { McpServerSummary } from '@tovrane/shared/rest';
import type { ApiClient } from '../api/ApiClient';
import { listMcpDirectory, listMcpServers } from '../api/plugins';
import type { MessageKey } from '../text/messages';

/** Either is undefined when it could not be read. */
export interface TemplateConnections {
  servers: readonly Pick<McpServerSummary, 'id' | 'slug' | 'status'>[] | undefined;
  directory: readonly { slug: string }[] | undefined;
}

export const EMPTY_TEMPLATE_CONNECTIONS: TemplateConnections = {
  servers: undefined,
  directory: undefined,
};

/** Never rejects: without an answer a tool only tells less of itself. */
export async function readTemplateConnections(client: ApiClient): Promise<TemplateConnections> {
  const [servers, directory] = await Promise.allSettled([
    listMcpServers(client),
    listMcpDirectory(client),
  ]);
  return {
    servers: servers.status === 'fulfilled' ? servers.value : undefined,
    directory: directory.status === 'fulfilled' ? directory.value : undefined,
  };
}

/** Templates and plugins write the same name with and without its dashes. */
const sameSlug = (one: string, other: string) => plain(one) === plain(other);
const plain = (slug: string) => slug.toLowerCase().replaceAll(/[-_]/g, '');

export const installedServerFor = (slug: string, { servers }: TemplateConnections) =>
  servers?.find((server) => sameSlug(server.slug, slug));

/** Of the plugins that were chosen for a crew, those that it gets: the others show as not chosen. */
export const chosenServerIds = (
  serverIds: readonly string[],
  { servers }: TemplateConnections,
): string[] =>
  serverIds.filter((chosen) =>
    servers?.some(({ id, status }) => id === chosen && status === 'CONNECTED'),
  );

type ToolState = 'connected' | 'reconnect' | 'available' | 'unavailable' | 'unknown';

export function templateToolState(slug: string, connections: TemplateConnections): ToolState {
  const server = installedServerFor(slug, connections);
  if (server) return server.status === 'CONNECTED' ? 'connected' : 'reconnect';
  if (!connections.directory) return 'unknown';
  return connections.directory.some((entry) => sameSlug(entry.slug, slug))
    ? 'available'
    : 'unavailable';
}

export const TOOL_STATE_WORDS: Record<ToolState, MessageKey> = {
  connected: 'experience.templateView.connected',
  reconnect: 'experience.templateView.needsReconnecting',
  available: 'experience.templateView.notConnected',
  unavailable: 'experience.templateView.notAvailableOnThisServer',
  unknown: 'experience.templateView.couldntCheck',
};
