/*
 * Puts the state of plugins into translated words: a summary line over all rows, the status of a
 * single server, and which bots may use a plugin. The functions only read what they are given and
 * pass message keys and counts to the translator. A status can also name an action, whose button
 * text comes from the label table.
 */
import type { McpServerSummary, PluginAccess } from '@tovrane/shared/rest';
import type { Translate } from '../text/createTranslation';
import type { MessageKey } from '../text/messages';
import type { PluginRow } from './pluginRows';

export function pluginsSummaryText(rows: readonly PluginRow[], t: Translate): string {
  // Rows without a server give an empty array, which flatMap drops, so only installed plugins are
  // counted.
  const servers = rows.flatMap(({ server }) => server ?? []);
  if (servers.length === 0) return t('plugins.noneInstalled');
  const connected = servers.filter(({ status }) => status === 'CONNECTED');
  // Tools are summed over all installed servers, including those that aren't connected at the
  // moment.
  const tools = servers.reduce((sum, { toolCount }) => sum + toolCount, 0);
  return [
    t('plugins.summary.installed', { count: servers.length }),
    t('plugins.summary.connected', { count: connected.length }),
    t('plugins.summary.tools', { count: tools }),
  ].join(' · ');
}

type PluginAction = 'connect' | 'reconnect' | 'retry' | 'set-token' | 'restart';

/**
 * The Record type demands a label for each action, so a new action doesn't compile until it has
 * one.
 */
export const PLUGIN_ACTION_LABELS: Record<PluginAction, MessageKey> = {
  connect: 'plugins.action.connect',
  reconnect: 'plugins.action.reconnect',
  retry: 'plugins.action.retry',
  'set-token': 'plugins.action.setToken',
  restart: 'plugins.action.restart',
};

export interface PluginStatus {
  label: string;
  tone: 'neutral' | 'progress' | 'good' | 'attention';
  sentence: string;
  /** What brings the plugin on from here. */
  action?: PluginAction;
}

/** How an installed plugin is doing, in words. */
export function pluginStatusPresentation(
  server: McpServerSummary | null,
  t: Translate,
): PluginStatus {
  if (!server) return { label: t('plugins.status.notInstalled'), tone: 'neutral', sentence: '' };
  // There is no default case: under strict null checks, a status added to the type without a case
  // here is a compile error instead of an undefined result.
  switch (server.status) {
    // No action is offered here, even with zero tools, because the connection itself stands.
    case 'CONNECTED':
      return {
        label: t('plugins.status.connected'),
        tone: 'good',
        sentence:
          server.toolCount === 0
            ? t('plugins.status.connected.noTools')
            : t('plugins.status.connected.ready', { count: server.toolCount }),
      };
    case 'CONNECTING':
      return {
        label: t('plugins.status.connecting'),
        tone: 'progress',
        sentence: t('plugins.status.connecting.line'),
        action: 'restart',
      };
    // A server that signs in by header needs a new token typed in; for the others the sign-in is
    // gone through again.
    case 'NEEDS_REAUTH':
      return server.authType === 'HEADER'
        ? {
            label: t('plugins.status.tokenRejected'),
            tone: 'attention',
            sentence: t('plugins.status.tokenRejected.line'),
            action: 'set-token',
          }
        : {
            label: t('plugins.status.signInAgain'),
            tone: 'attention',
            sentence: t('plugins.status.signInAgain.line'),
            action: 'reconnect',
          };
    // The backend decides the way out: COMPOSIO connects anew, while others are merely asked
    // again.
    case 'ERROR':
      return server.backend === 'COMPOSIO'
        ? {
            label: t('plugins.status.failed'),
            tone: 'attention',
            sentence: t('plugins.status.failed.line'),
            action: 'reconnect',
          }
        : {
            label: t('plugins.status.notResponding'),
            tone: 'attention',
            sentence: t('plugins.status.notResponding.line'),
            action: 'retry',
          };
    case 'DISCONNECTED':
      return {
        label: t('plugins.status.notConnected'),
        tone: 'neutral',
        sentence: t('plugins.status.notConnected.line'),
        action: 'connect',
      };
  }
}

export function pluginAccessSummary(access: PluginAccess, t: Translate): string {
  if (access.mode === 'ALL') {
    // The list holds the exceptions in this mode, so an empty one means every bot, and two entries
    // read as all except 2.
    const count = access.excludedBotIds.length;
    return count === 0 ? t('plugins.access.all') : t('plugins.access.allExcept', { count });
  }
  // Here the list holds the bots that are let in, so an empty one means none.
  const count = access.selectedBotIds.length;
  return count === 0 ? t('plugins.access.none') : t('plugins.access.some', { count });
}
