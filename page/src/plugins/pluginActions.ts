/*
 * Binds one API client to the things that can be done with a plugin, so that callers need neither
 * the client nor the request shapes. The outcomes are typed as unknown because callers should only
 * wait for them or catch their failure; connecting is the exception, as its answer may hold a page
 * to open.
 */
import type { PluginAccess } from '@tovrane/shared/rest';
import type { ApiClient } from '../api/ApiClient';
import {
  connectMcpServer,
  installMcpServer,
  refreshMcpServerTools,
  setMcpServerAccess,
  setMcpServerCredential,
  uninstallMcpServer,
} from '../api/plugins';
import { customPluginInstallBody, type CustomPluginForm } from './customPlugin';
import type { PluginRow } from './pluginRows';

/**
 * The answer is a union, and only one kind of it carries the address; the `in` test tells them
 * apart.
 */
const authorizeUrlOf = (answer: Awaited<ReturnType<typeof connectMcpServer>>) =>
  'authorizeUrl' in answer ? answer.authorizeUrl : undefined;

/** What the orchestrator does with plugins when it is asked to. */
export const pluginActions = (client: ApiClient) => ({
  // A plugin from the directory is installed by its slug alone, whereas one added by hand sends
  // its whole form.
  install: ({ slug }: PluginRow): Promise<unknown> => installMcpServer(client, { slug }),
  addCustom: (form: CustomPluginForm): Promise<unknown> =>
    installMcpServer(client, customPluginInstallBody(form)),
  uninstall: (serverId: string): Promise<unknown> => uninstallMcpServer(client, serverId),
  /** Gives the sign-in page to open, if the service has one. */
  async connect(serverId: string): Promise<string | undefined> {
    return authorizeUrlOf(await connectMcpServer(client, serverId));
  },
  retry: (serverId: string): Promise<unknown> => refreshMcpServerTools(client, serverId),
  setToken: (serverId: string, token: string): Promise<unknown> =>
    setMcpServerCredential(client, serverId, token),
  setAccess: (serverId: string, access: PluginAccess): Promise<unknown> =>
    setMcpServerAccess(client, serverId, access),
});

export type PluginActions = ReturnType<typeof pluginActions>;
