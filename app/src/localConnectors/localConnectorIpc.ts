import type { DetectHarnessesAnswer, FolderPickResult } from '@tovrane/shared/bridge';
import {
  CURRENT_PROMPT_CHANNEL,
  DETECT_HARNESSES_CHANNEL,
  LIST_CONNECTORS_CHANNEL,
  PAIR_CONNECTOR_CHANNEL,
  PAUSE_CONNECTOR_CHANNEL,
  PICK_FOLDER_CHANNEL,
  RESPOND_PROMPT_CHANNEL,
  START_CONNECTOR_CHANNEL,
  UNPAIR_CONNECTOR_CHANNEL,
  UPDATE_CONNECTOR_CHANNEL,
} from '../ipc/channels';
import { guardedIpc, type ChannelOptions } from '../ipc/guardedIpc';
import type { LocalConnectorManager } from './localConnectorManager';

interface LocalConnectorIpcOptions extends ChannelOptions {
  manager: Omit<LocalConnectorManager, 'detectHarnesses' | 'startAutoConnect' | 'stopAll'> & {
    detectHarnesses(refresh: boolean): DetectHarnessesAnswer | Promise<DetectHarnessesAnswer>;
  };
  pickFolder: () => Promise<FolderPickResult>;
}

export function registerLocalConnectorIpc({
  manager,
  pickFolder,
  ...channels
}: LocalConnectorIpcOptions): void {
  const register = guardedIpc(channels);
  register(DETECT_HARNESSES_CHANNEL, (refresh) => manager.detectHarnesses(refresh === true));
  register(PICK_FOLDER_CHANNEL, pickFolder);
  register(LIST_CONNECTORS_CHANNEL, manager.list);
  register(PAIR_CONNECTOR_CHANNEL, manager.pair);
  register(START_CONNECTOR_CHANNEL, manager.start);
  register(PAUSE_CONNECTOR_CHANNEL, manager.pause);
  register(UPDATE_CONNECTOR_CHANNEL, manager.update);
  register(UNPAIR_CONNECTOR_CHANNEL, manager.unpair);
  register(CURRENT_PROMPT_CHANNEL, manager.currentPrompt, { unauthorized: null, failed: null });
  register(RESPOND_PROMPT_CHANNEL, manager.respondPrompt, { unauthorized: false, failed: false });
}
