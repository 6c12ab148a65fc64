// The seam between the application and its local connectors.
import path from 'node:path';
import { app, safeStorage } from 'electron';
import { LOCAL_CONNECTOR_PROMPT_CHANNEL, LOCAL_CONNECTOR_STATE_CHANNEL } from '../ipc/channels';
import type { ChannelOptions } from '../ipc/guardedIpc';
import type { RendererWindows } from '../windows/rendererWindows';
import { registerLocalConnectorIpc } from './localConnectorIpc';
import { createLocalConnectorManager, type LocalConnectorManager } from './localConnectorManager';
import { forkWorker, notifyLocalConnectorPrompt, pickLocalFolder } from './localConnectorPorts';
import { createLocalConnectorStore } from './localConnectorStore';
import { createShellEnvironment } from './shellEnvironment';

interface LocalConnectorsOptions extends ChannelOptions {
  windows: RendererWindows;
}

/** Connectors run while the person is signed in. */
export type LocalConnectors = Pick<LocalConnectorManager, 'startAutoConnect' | 'stopAll'>;

export function registerLocalConnectors({
  windows,
  ...channels
}: LocalConnectorsOptions): LocalConnectors {
  const environment = createShellEnvironment();
  const manager = createLocalConnectorManager({
    store: createLocalConnectorStore({ safeStorage, userDataPath: app.getPath('userData') }),
    workerPath: path.join(import.meta.dirname, '../connector/worker.js'),
    appVersion: app.getVersion(),
    forkWorker,
    resolveEnv: environment.get,
    onStateChanged: (connectors) => windows.broadcast(LOCAL_CONNECTOR_STATE_CHANNEL, connectors),
    onPromptChanged: (prompt) => windows.broadcast(LOCAL_CONNECTOR_PROMPT_CHANNEL, prompt),
    onNotifyPrompt: (title, body) => notifyLocalConnectorPrompt(windows, title, body),
  });
  registerLocalConnectorIpc({
    ...channels,
    manager: {
      ...manager,
      async detectHarnesses(refresh) {
        await environment.read(refresh);
        return manager.detectHarnesses();
      },
    },
    pickFolder: () => pickLocalFolder(windows),
  });

  let isSignedIn = false;
  return {
    startAutoConnect() {
      isSignedIn = true;
      const listed = manager.list();
      if (listed.status !== 'ok' || !listed.connectors.some(({ autoStart }) => autoStart)) return;
      environment
        .read()
        .then(() => isSignedIn && manager.startAutoConnect())
        .catch(() => {});
    },
    stopAll() {
      isSignedIn = false;
      manager.stopAll();
    },
  };
}
