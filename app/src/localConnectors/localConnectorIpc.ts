import type {
  DetectHarnessesAnswer,
  FolderPickResult,
  LocalConnectorAnswer,
  LocalConnectorError,
} from '@tovrane/shared/bridge';
import { z } from '@tovrane/shared/zod';
import type { StoredSession } from '../credentials/storedSession';
import { withoutTrailingSlashes } from '../credentials/withoutTrailingSlashes';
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
  session: () => StoredSession;
}

const PlaceSchema = z.object({ directory: z.string(), serverUrl: z.string() });

export function registerLocalConnectorIpc({
  manager,
  pickFolder,
  session,
  ...channels
}: LocalConnectorIpcOptions): void {
  const register = guardedIpc(channels);
  /** Each with the session that it was chosen for: a page can store another one. */
  const chosenFolders = new Map<string, StoredSession>();

  async function choose(): Promise<FolderPickResult> {
    const chosenFor = session();
    const answer = await pickFolder();
    if (answer.status === 'selected') chosenFolders.set(answer.directory, chosenFor);
    return answer;
  }

  function pair(request: unknown): LocalConnectorAnswer {
    const answer = manager.pair(request);
    // One choice is good for one server.
    if (answer.status === 'ok') chosenFolders.clear();
    return answer;
  }

  /** Whoever pairs a folder runs programs in it: a page may only do what the person chose. */
  function refusalOf(request: unknown): LocalConnectorError | undefined {
    const place = PlaceSchema.safeParse(request);
    const { address, token } = session();
    if (!place.success || !token || withoutTrailingSlashes(place.data.serverUrl) !== address) {
      return { status: 'error', code: 'INVALID_INPUT' };
    }
    const { directory, serverUrl } = place.data;
    const listed = manager.list();
    const isPaired =
      listed.status === 'ok' &&
      listed.connectors.some(
        (connector) => connector.directory === directory && connector.serverUrl === serverUrl,
      );
    const chosenFor = chosenFolders.get(directory);
    const isChosen = chosenFor?.address === address && chosenFor.token === token;
    return isPaired || isChosen ? undefined : { status: 'error', code: 'INVALID_DIRECTORY' };
  }

  register(DETECT_HARNESSES_CHANNEL, (refresh) => manager.detectHarnesses(refresh === true));
  register(PICK_FOLDER_CHANNEL, choose);
  register(LIST_CONNECTORS_CHANNEL, manager.list);
  register(PAIR_CONNECTOR_CHANNEL, (request) => refusalOf(request) ?? pair(request));
  register(START_CONNECTOR_CHANNEL, manager.start);
  register(PAUSE_CONNECTOR_CHANNEL, manager.pause);
  register(UPDATE_CONNECTOR_CHANNEL, manager.update);
  register(UNPAIR_CONNECTOR_CHANNEL, manager.unpair);
  register(CURRENT_PROMPT_CHANNEL, manager.currentPrompt, { unauthorized: null, failed: null });
  register(RESPOND_PROMPT_CHANNEL, manager.respondPrompt, { unauthorized: false, failed: false });
}
