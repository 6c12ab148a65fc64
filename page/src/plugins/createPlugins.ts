import type { Bot } from '@tovrane/shared/models';
import type { McpServerSummary, PluginAccess } from '@tovrane/shared/rest';
import { ApiRequestError, toApiFailure } from '../api/apiFailure';
import { pollEvery } from '../store/pollEvery';
import { createStore } from '../store/store';
import { translate } from '../text/translation';
import type { CustomPluginForm } from './customPlugin';
import type { LoadedPlugins } from './loadPlugins';
import type { PluginActions } from './pluginActions';
import { pluginRows, type PluginRow } from './pluginRows';

/** The form's place among the rows' keys. No slug and no id begins like this. */
export const ADD_CUSTOM_KEY = '\0add-custom';

export const SIGN_IN_POLL_MS = 2000;
export const SIGN_IN_TIMEOUT_MS = 300_000;

export interface PluginsState {
  view: 'loading' | { failure: string } | { rows: readonly PluginRow[]; bots: readonly Bot[] };
  /** What last went wrong, by key. */
  problems: ReadonlyMap<string, string>;
  /** The servers that somebody is signing in to in the browser. */
  awaiting: ReadonlySet<string>;
}

interface PluginPorts {
  actions: PluginActions;
  openBrowser(url: string): Promise<{ status: string }>;
}

const isSignInOpen = ({ status }: McpServerSummary) => status === 'CONNECTING';

export type Plugins = ReturnType<typeof createPlugins>;

/** The plugins as one open panel knows them, and what a person can do with them there. */
export function createPlugins({ actions, openBrowser }: PluginPorts) {
  const state = createStore<PluginsState>({
    view: 'loading',
    problems: new Map(),
    awaiting: new Set(),
  });
  const change = (changes: Partial<PluginsState>) => state.set({ ...state.get(), ...changes });

  let isOpen = false;
  let read: () => Promise<LoadedPlugins>;
  let startedLoads = 0;
  let newestLoad = 0;

  async function load(): Promise<readonly PluginRow[]> {
    startedLoads += 1;
    const number = startedLoads;
    const { directory, servers, botPlugins, bots = [] } = await read();
    const rows = pluginRows(directory, servers, botPlugins);
    // A slow answer must not bring back what was removed since.
    if (number > newestLoad) {
      newestLoad = number;
      change({ view: { rows, bots } });
    }
    return rows;
  }

  function setProblem(key: string, problem: string | undefined) {
    const problems = new Map(state.get().problems);
    if (problem) problems.set(key, problem);
    else problems.delete(key);
    change({ problems });
  }

  /** Whether it worked. If not, the problem stands under the key. */
  async function run(key: string, step: () => Promise<unknown>): Promise<boolean> {
    setProblem(key, undefined);
    let problem: string | undefined;
    try {
      await step();
      await load();
    } catch (error) {
      problem = toApiFailure(error).message;
    }
    setProblem(key, problem);
    return !problem;
  }

  const forInstalledServer = async (
    { key, server }: PluginRow,
    step: (serverId: string) => Promise<unknown>,
  ) => server !== null && run(key, () => step(server.id));

  /** What stops each poll, by its server's id. */
  const polls = new Map<string, () => void>();

  function stopFollowing(serverId: string) {
    polls.get(serverId)?.();
    polls.delete(serverId);
    change({ awaiting: new Set(polls.keys()) });
  }

  /** Reads on until the sign-in in the browser has come to an end, or is given up. */
  function followSignIn(key: string, serverId: string) {
    if (!isOpen) return;
    stopFollowing(serverId);
    const deadline = Date.now() + SIGN_IN_TIMEOUT_MS;
    const stop = pollEvery(SIGN_IN_POLL_MS, async (signal) => {
      // A lost request says nothing about the sign-in.
      const isConnecting = await load().then(
        (rows) => rows.some(({ server }) => server?.id === serverId && isSignInOpen(server)),
        () => true,
      );
      if (signal.aborted || (isConnecting && Date.now() <= deadline)) return;
      if (isConnecting) setProblem(key, translate('plugins.signInLost'));
      stopFollowing(serverId);
    });
    polls.set(serverId, stop);
    change({ awaiting: new Set(polls.keys()) });
  }

  /** The panel may have been closed while the person was in the browser. */
  function followOpenSignIns(rows: readonly PluginRow[]) {
    for (const { key, server } of rows) {
      if (server && isSignInOpen(server) && !polls.has(server.id)) followSignIn(key, server.id);
    }
  }

  return {
    state,

    /** Fetches everything by `nextRead` from now on. What is shown stays until that has arrived. */
    open(nextRead: () => Promise<LoadedPlugins>): void {
      isOpen = true;
      read = nextRead;
      load().then(followOpenSignIns, (error: unknown) => {
        if (read === nextRead) change({ view: { failure: toApiFailure(error).message } });
      });
    },
    close(): void {
      isOpen = false;
      for (const serverId of polls.keys()) stopFollowing(serverId);
    },

    install: (row: PluginRow) => run(row.key, () => actions.install(row)),
    addCustom: (form: CustomPluginForm) => run(ADD_CUSTOM_KEY, () => actions.addCustom(form)),
    forgetProblem: (key: string) => setProblem(key, undefined),
    uninstall: (row: PluginRow) => forInstalledServer(row, actions.uninstall),
    retry: (row: PluginRow) => forInstalledServer(row, actions.retry),
    setToken: (row: PluginRow, token: string) =>
      forInstalledServer(row, (serverId) => actions.setToken(serverId, token)),
    setAccess: (row: PluginRow, access: PluginAccess) =>
      forInstalledServer(row, (serverId) => actions.setAccess(serverId, access)),
    async connect({ key, server }: PluginRow): Promise<void> {
      if (!server) return;
      let hasBegun = false;
      await run(key, async () => {
        const signInPage = await actions.connect(server.id);
        const { status } = signInPage ? await openBrowser(signInPage) : { status: 'opened' };
        hasBegun = status === 'opened';
        if (hasBegun) return;
        throw new ApiRequestError({ code: 'UNKNOWN', message: translate('plugins.browserFailed') });
      });
      if (!hasBegun) return;
      // The list may not have come after that. The person is in the browser all the same.
      setProblem(key, undefined);
      followSignIn(key, server.id);
    },
  };
}
