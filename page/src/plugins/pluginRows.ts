import type { BotPlugin, McpDirectoryEntry, McpServerSummary } from '@tovrane/shared/rest';
import type { McpBackend } from '@tovrane/shared/models';
import { matchesAllWords } from '../text/matchesAllWords';

/** A plugin that is installed, or that could be. */
export interface PluginRow {
  /** The slug, or the server's id where the directory doesn't list it. */
  key: string;
  name: string;
  slug: string;
  category: string | null;
  iconUrl: string | null;
  backend: McpBackend | null;
  /** Null until the plugin is installed. */
  server: McpServerSummary | null;
  /** Null without a bot to ask about, or without a server. */
  enabledForBot: boolean | null;
}

/**
 * Anybody may add a server. A picture elsewhere could be a file, or a share that Windows signs in to;
 * a drawing could refer to itself without end.
 */
const DRAWABLE = /^(https:\/\/|data:image\/(?!svg))/i;

/** What the directory offers, each with its server if it has one, then the servers added by hand. */
export function pluginRows(
  directory: readonly McpDirectoryEntry[],
  servers: readonly McpServerSummary[],
  botPlugins: readonly BotPlugin[] | null,
): PluginRow[] {
  const serverBySlug = new Map(servers.map((server) => [server.slug, server]));
  const enabledById = botPlugins && new Map(botPlugins.map((one) => [one.serverId, one.enabled]));
  const listedSlugs = new Set(directory.map(({ slug }) => slug));

  const rowOf = (
    key: string,
    { name, slug, category, iconUrl, backend }: McpDirectoryEntry | McpServerSummary,
    server: McpServerSummary | null,
  ): PluginRow => ({
    key,
    name,
    slug,
    category,
    iconUrl: iconUrl !== null && DRAWABLE.test(iconUrl) ? iconUrl : null,
    backend: server?.backend ?? backend ?? null,
    server,
    enabledForBot: enabledById && server && enabledById.get(server.id) === true,
  });

  return [
    ...directory.map((entry) => rowOf(entry.slug, entry, serverBySlug.get(entry.slug) ?? null)),
    ...servers
      .filter(({ slug }) => !listedSlugs.has(slug))
      .map((server) => rowOf(server.id, server, server)),
  ];
}

export const pluginCategoryOptions = (rows: readonly PluginRow[], locale: string) =>
  [...new Set(rows.flatMap(({ category }) => category ?? []))]
    .toSorted(new Intl.Collator(locale).compare)
    .map((category) => ({ id: category, label: category }));

export const filterPlugins = (
  rows: readonly PluginRow[],
  query: string,
  category: string | null,
): PluginRow[] =>
  rows.filter(
    (row) =>
      (category === null || row.category === category) &&
      matchesAllWords(query, [row.name, row.category]),
  );

export const splitPluginRows = (rows: readonly PluginRow[]) => ({
  installed: rows.filter(({ server }) => server !== null),
  available: rows.filter(({ server }) => server === null),
});

/** A directory can be long, and nobody reads a thousand cards. */
const MAX_CARDS = 60;

export const capPluginCards = (rows: readonly PluginRow[]) => ({
  shown: rows.slice(0, MAX_CARDS),
  hiddenCount: Math.max(0, rows.length - MAX_CARDS),
});
