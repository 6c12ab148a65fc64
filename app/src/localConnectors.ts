// The seam between the application and its local connectors.
import { PICK_FOLDER_CHANNEL } from './channels';
import { guardedIpc, type ChannelOptions } from './guardedIpc';
import { pickLocalFolder } from './localConnectorPorts';
import type { RendererWindows } from './rendererWindows';

export interface LocalConnectorsOptions extends ChannelOptions {
  windows: RendererWindows;
}

export interface LocalConnectors {
  /** Starts the connectors set to start automatically; those that run are left alone. */
  startAutoConnect(): void;
  stopAll(): void;
}

export function registerLocalConnectors({
  windows,
  ...channels
}: LocalConnectorsOptions): LocalConnectors {
  guardedIpc(channels)(PICK_FOLDER_CHANNEL, () => pickLocalFolder(windows));
  return { startAutoConnect() {}, stopAll() {} };
}
