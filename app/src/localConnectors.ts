// The seam between the application and its local connectors.
import path from 'node:path';
import { app, safeStorage } from 'electron';
import { LOCAL_CONNECTOR_PROMPT_CHANNEL, LOCAL_CONNECTOR_STATE_CHANNEL } from './channels';
import type { ChannelOptions } from './guardedIpc';
import { registerLocalConnectorIpc } from './localConnectorIpc';
import { createLocalConnectorManager, type LocalConnectorManager } from './localConnectorManager';
import { forkWorker, notifyLocalConnectorPrompt, pickLocalFolder } from './localConnectorPorts';
import { createLocalConnectorStore } from './localConnectorStore';
import type { RendererWindows } from './rendererWindows';

/**
 * The inherited members say how channels are registered and which senders count; they are handed
 * on unchanged to the registration of the connector channels.
 */
export interface LocalConnectorsOptions extends ChannelOptions {
  windows: RendererWindows;
}

/** Connectors run while the person is signed in. */
export type LocalConnectors = Pick<LocalConnectorManager, 'startAutoConnect' | 'stopAll'>;

/**
 * Builds the manager and joins it to the pages in both directions: its changes go out as
 * broadcasts, and requests come in through the registered channels. The caller gets the same
 * manager, narrowed by type to starting and stopping.
 */
export function registerLocalConnectors({
  windows,
  ...channels
}: LocalConnectorsOptions): LocalConnectors {
  const manager = createLocalConnectorManager({
    store: createLocalConnectorStore({ safeStorage, userDataPath: app.getPath('userData') }),
    workerPath: path.join(import.meta.dirname, '../connector/worker.js'),
    appVersion: app.getVersion(),
    forkWorker,
    // Both broadcasts go out through the windows object, so a page learns of changes without
    // asking again.
    onStateChanged: (connectors) => windows.broadcast(LOCAL_CONNECTOR_STATE_CHANNEL, connectors),
    onPromptChanged: (prompt) => windows.broadcast(LOCAL_CONNECTOR_PROMPT_CHANNEL, prompt),
    onNotifyPrompt: (title, body) => notifyLocalConnectorPrompt(windows, title, body),
  });
  // The manager has to exist by now, since the channel handlers call it.
  registerLocalConnectorIpc({ ...channels, manager, pickFolder: () => pickLocalFolder(windows) });
  return manager;
}
