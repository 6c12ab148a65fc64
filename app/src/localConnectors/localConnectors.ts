// The seam between the application and its local connectors.
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { Locale } from '@tovrane/shared/locale';
import { app, safeStorage } from 'electron';
import { LOCAL_CONNECTOR_PROMPT_CHANNEL, LOCAL_CONNECTOR_STATE_CHANNEL } from '../ipc/channels';
import type { ChannelOptions } from '../ipc/guardedIpc';
import type { Fetch } from '../signIn/guardedFetch';
import type { RendererWindows } from '../windows/rendererWindows';
import { createAgentGuard } from './agentGuard';
import { folderDialogTitle } from './folderDialogTitle';
import { registerLocalConnectorIpc } from './localConnectorIpc';
import { createLocalConnectorManager } from './localConnectorManager';
import { forkWorker, notifyLocalConnectorPrompt, pickLocalFolder } from './localConnectorPorts';
import { createLocalConnectorStore } from './localConnectorStore';
import { createOwnConnectors, type AccountSession } from './ownConnectors';
import { createEnvironmentReader } from './shellEnvironment';

interface LocalConnectorsOptions extends ChannelOptions {
  windows: RendererWindows;
  session: () => AccountSession;
  locale: () => Locale;
  fetch: Fetch;
}

/** Connectors run while the person is signed in who has paired them. */
export interface LocalConnectors {
  startAutoConnect(): void;
  stopAll(): void;
  /** Resolves once no coding agent is left; undefined when there is none. */
  endAgents(): Promise<void> | undefined;
}

const LONGEST_WAIT_MS = 30_000;

export function registerLocalConnectors({
  windows,
  session,
  locale,
  fetch,
  ...channels
}: LocalConnectorsOptions): LocalConnectors {
  const own = createOwnConnectors(fetch);
  const readEnvironment = createEnvironmentReader();
  const userDataPath = app.getPath('userData');
  const agents = createAgentGuard({
    forkWorker,
    recordPath: path.join(userDataPath, 'coding-agents.json'),
  });
  const manager = createLocalConnectorManager({
    store: createLocalConnectorStore({ safeStorage, userDataPath }),
    workerPath: path.join(import.meta.dirname, '../connector/worker.js'),
    appVersion: app.getVersion(),
    forkWorker: agents.forkWorker,
    onStateChanged: (connectors) => windows.broadcast(LOCAL_CONNECTOR_STATE_CHANNEL, connectors),
    onPromptChanged: (prompt) => windows.broadcast(LOCAL_CONNECTOR_PROMPT_CHANNEL, prompt),
    onNotifyPrompt: (title, body) => notifyLocalConnectorPrompt(windows, title, body),
  });
  registerLocalConnectorIpc({
    ...channels,
    manager,
    readEnvironment,
    pickFolder: (address) => pickLocalFolder(windows, folderDialogTitle(locale(), address)),
    session,
    isOwn: own.isOwn,
  });

  /** Ends what an earlier sign-in still waits for. */
  let signedOut = new AbortController();

  const connectorIds = () => {
    const listed = manager.list();
    return listed.status === 'ok' ? listed.connectors.map(({ connectorId }) => connectorId) : [];
  };

  async function startOwn(signal: AbortSignal): Promise<void> {
    for (let delay = 1000; !signal.aborted; delay = Math.min(2 * delay, LONGEST_WAIT_MS)) {
      const asked = connectorIds();
      const listed = await own.list(session()).catch(() => undefined);
      const env = await readEnvironment();
      if (signal.aborted) return;
      if (listed) {
        // A folder that was lent meanwhile can't be in this list yet.
        manager.startAutoConnect(env, (id) => listed.has(id) || !asked.includes(id));
        return;
      }
      await wait(delay, undefined, { signal, ref: false });
    }
  }

  return {
    startAutoConnect() {
      signedOut.abort();
      signedOut = new AbortController();
      if (connectorIds().length === 0) return;
      manager.awaitAutoConnect();
      startOwn(signedOut.signal).catch(() => {});
    },
    stopAll() {
      signedOut.abort();
      manager.stopAll();
    },
    endAgents: agents.endAll,
  };
}
