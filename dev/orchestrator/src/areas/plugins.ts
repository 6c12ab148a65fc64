/*
 * Manages plugins, their connections and which bots may use them. Plugins come from the directory
 * by slug or from an address the person enters. Connecting one with OAUTH2 starts a sign-in that
 * completes later, when the server list is read. Access is stored on the plugin, so a bot's own
 * list is worked out from all plugins.
 */
import type { McpServerSummary } from '@tovrane/shared/rest';
import { serve } from '../http/endpoint';
import { notFound } from '../http/refusal';
import { PLUGIN_DIRECTORY } from '../library/plugins';
import { newId } from '../state/newId';
import type { Area, Services } from './area';

const SIGN_IN_MS = 3000;

export function plugins({ state, announce }: Services): Area {
  /** When each began, by its plugin's id. */
  const signIns = new Map<string, number>();

  // For changes to the connection, which pages hear of through mcp.status. Access changes go
  // straight to state.plugins, as they touch neither status nor tool count.
  function change(id: string, changes: Partial<McpServerSummary>) {
    const plugin = state.plugins.change(id, changes);
    announce('mcp.status', { serverId: id, status: plugin.status, toolCount: plugin.toolCount });
    return plugin;
  }
  const connected = { status: 'CONNECTED', toolCount: 7, lastError: null } as const;

  const pluginsOf = (botId: string) =>
    state.plugins.all.map((plugin) => ({
      ...plugin,
      serverId: plugin.id,
      enabled: mayUse(plugin, botId),
    }));

  /** Nobody can sign in to a made-up service, so each sign-in succeeds after a moment. */
  function finishSignIns() {
    // Runs only when the server list is read. A sign-in begun at 0 ms is still waiting at 2999 and
    // succeeds at 3000 or later. Deleting the current entry while looping over a Map is allowed.
    for (const [id, startedAt] of signIns) {
      if (Date.now() - startedAt < SIGN_IN_MS) continue;
      signIns.delete(id);
      // The plugin may have been removed or connected another way meanwhile. Then the sign-in is
      // just forgotten.
      if (state.plugins.find(id)?.status === 'CONNECTING') change(id, connected);
    }
  }

  const endpoints = [
    serve('GET /mcp/directory', () => [...PLUGIN_DIRECTORY]),
    serve('GET /mcp/servers', () => {
      finishSignIns();
      return state.plugins.all;
    }),
    serve('POST /mcp/servers', ({ body }) => {
      const common = {
        id: newId('plugin'),
        access: { mode: 'ALL' as const, excludedBotIds: [] },
        backend: 'DIRECT' as const,
        iconUrl: null,
      };
      let plugin: McpServerSummary;
      if ('slug' in body) {
        const entry = PLUGIN_DIRECTORY.find(({ slug }) => slug === body.slug);
        if (!entry) throw notFound('plugin');
        const needsSignIn = entry.authType !== 'NONE';
        // Later spreads win: the new id replaces one from the entry, and a plugin that needs a
        // sign-in ends up disconnected with 0 tools in place of the connected values.
        plugin = {
          ...entry,
          ...common,
          ...connected,
          ...(needsSignIn && { status: 'DISCONNECTED' as const, toolCount: 0 }),
          transport: 'HTTP',
          url: `https://${entry.slug}.plugins.example/mcp`,
          isPrivate: false,
        };
      } else {
        // The token only decides authType and isn't kept in the record.
        const { name, url, transport, bearerToken } = body;
        plugin = {
          ...common,
          ...connected,
          name,
          slug: slugOf(name),
          category: null,
          transport,
          url,
          isPrivate: true,
          authType: bearerToken ? 'HEADER' : 'NONE',
        };
      }
      state.plugins.add(plugin);
      return plugin;
    }),
    serve('DELETE /mcp/servers/:id', ({ parameters }) => {
      state.plugins.remove(parameters.id);
    }),
    serve('POST /mcp/servers/:id/connect', ({ parameters: { id } }) => {
      const { authType, slug } = state.plugins.get(id);
      if (authType !== 'OAUTH2') {
        change(id, connected);
        return { connected: true as const };
      }
      // Connecting again overwrites the start, so the wait begins anew.
      signIns.set(id, Date.now());
      change(id, { status: 'CONNECTING' });
      return { authorizeUrl: `https://${slug}.plugins.example/sign-in` };
    }),
    serve('POST /mcp/servers/:id/refresh-tools', ({ parameters }) =>
      change(parameters.id, connected),
    ),
    serve('PUT /mcp/servers/:id/credential', ({ parameters }) => change(parameters.id, connected)),
    serve('PUT /mcp/servers/:id/access', ({ parameters, body }) => {
      state.plugins.change(parameters.id, { access: body });
      return body;
    }),
    serve('GET /bots/:id/plugins', ({ parameters }) => pluginsOf(parameters.id)),
    serve('PUT /bots/:id/plugins', ({ parameters: { id }, body }) => {
      // The body is the bot's whole list: a plugin missing from serverIds is taken away from it.
      for (const plugin of state.plugins.all) {
        const allowed = body.serverIds.includes(plugin.id);
        state.plugins.change(plugin.id, { access: accessWith(plugin, id, allowed) });
      }
      return pluginsOf(id);
    }),
  ];
  return { endpoints };
}

const mayUse = ({ access }: McpServerSummary, botId: string) =>
  access.mode === 'ALL'
    ? !access.excludedBotIds.includes(botId)
    : access.selectedBotIds.includes(botId);

/**
 * In mode ALL the list names who is shut out, otherwise who is let in, so allowed is inverted for
 * ALL. The bot is removed before it is added, so it never appears twice: shutting out b turns [a]
 * into [a, b], and doing it again changes nothing.
 */
function accessWith({ access }: McpServerSummary, botId: string, allowed: boolean) {
  const listed = (botIds: string[], listIt: boolean) => [
    ...botIds.filter((id) => id !== botId),
    ...(listIt ? [botId] : []),
  ];
  return access.mode === 'ALL'
    ? { ...access, excludedBotIds: listed(access.excludedBotIds, !allowed) }
    : { ...access, selectedBotIds: listed(access.selectedBotIds, allowed) };
}

/**
 * Other characters become single hyphens, then everything before the first letter and a final
 * hyphen go: "3D Print & Scan!" gives "3d-print-scan-" and then "d-print-scan". A name without
 * Latin letters, such as "123", leaves nothing and becomes "plugin".
 */
const slugOf = (name: string) =>
  name
    .toLowerCase()
    .replaceAll(/[^a-z0-9]+/g, '-')
    .replaceAll(/^[^a-z]+|-$/g, '') || 'plugin';
