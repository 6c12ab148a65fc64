import type {
  DetectedHarness,
  LocalConnectorPairRequest,
  LocalConnectorView,
} from '@tovrane/shared/bridge';
import type { LocalConnector } from '@tovrane/shared/connectors';
import type { ApiClient } from '../../api/ApiClient';
import { toApiFailure } from '../../api/apiFailure';
import {
  createConnector,
  deleteConnector,
  listConnectors,
  rotateConnector,
} from '../../api/connectors';
import type { localConnectorBridgeClient, readToken } from '../../bridge/bridgeClients';
import { createLoader } from '../../store/createLoader';
import { createStore, type Store } from '../../store/store';
import { translate } from '../../text/translation';
import { canPause } from './connectorStatus';
import { pairingErrorText } from './connectorTexts';

/** Told once: nobody can read it again. */
export interface IssuedToken {
  connectorId: string;
  name: string;
  secret: string;
}

export interface LocalFoldersView {
  /** Null until the orchestrator has listed them. */
  connectors: readonly LocalConnector[] | null;
  /** Those of them that this computer runs. */
  managed: readonly LocalConnectorView[];
  /** Null until this computer was searched. */
  harnesses: readonly DetectedHarness[] | null;
  isDetecting: boolean;
  serverAddress: string | null;
  loadProblem: string | null;
  actionProblem: string | null;
  issued: IssuedToken | null;
  busyIds: ReadonlySet<string>;
  isCreating: boolean;
}

const AT_FIRST: LocalFoldersView = {
  connectors: null,
  managed: [],
  harnesses: null,
  isDetecting: false,
  serverAddress: null,
  loadProblem: null,
  actionProblem: null,
  issued: null,
  busyIds: new Set(),
  isCreating: false,
};

export type FolderTerms = Pick<
  LocalConnectorPairRequest,
  'name' | 'directory' | 'reportMode' | 'confirmInApp'
>;

export type LocalFolders = ReturnType<typeof createLocalFolders>;

/** The folders that are lent: as the orchestrator lists them, and as this computer runs them. */
export function createLocalFolders(
  client: ApiClient,
  computer: typeof localConnectorBridgeClient,
  readCredentials: typeof readToken,
) {
  const view = createStore(AT_FIRST);
  const change = (changes: Partial<LocalFoldersView>) => view.set({ ...view.get(), ...changes });

  const reload = createLoader({
    request: () => listConnectors(client),
    loaded: ({ connectors }) => change({ connectors, loadProblem: null }),
    failed: (error) => change({ loadProblem: toApiFailure(error).message }),
  });

  async function detect(refresh: boolean): Promise<void> {
    change({ isDetecting: true });
    const answer = await computer.detectHarnesses(refresh);
    change({ isDetecting: false, ...(answer.status === 'ok' && { harnesses: answer.harnesses }) });
  }

  /** Gives whether it worked; if not, the problem is told. */
  async function attempt(work: () => Promise<string | null>): Promise<boolean> {
    change({ actionProblem: null });
    const actionProblem = await work().catch((error: unknown) => toApiFailure(error).message);
    change({ actionProblem });
    return actionProblem === null;
  }

  async function create(work: () => Promise<string | null>): Promise<boolean> {
    change({ isCreating: true });
    const isDone = await attempt(work);
    change({ isCreating: false });
    return isDone;
  }

  async function actOn(id: string, work: () => Promise<string | null>): Promise<void> {
    change({ busyIds: new Set([...view.get().busyIds, id]) });
    await attempt(work);
    await reload();
    change({ busyIds: new Set([...view.get().busyIds].filter((busyId) => busyId !== id)) });
  }

  const managedWith = (id: string) =>
    view.get().managed.find(({ connectorId }) => connectorId === id);

  return {
    view: view as Store<LocalFoldersView>,
    reload,
    refreshHarnesses: () => detect(true),

    /** Follows what this computer runs, until the function that it gives is called. */
    open(): () => void {
      void readCredentials().then(({ orchestratorBaseUrl = '' }) =>
        change({ serverAddress: orchestratorBaseUrl.trim() || null }),
      );
      if (!computer.isSupported()) return () => {};
      void detect(false);
      void computer
        .list()
        .then((answer) => answer.status === 'ok' && change({ managed: answer.connectors }));
      return computer.onStateChanged((managed) => change({ managed }));
    },

    async pair(terms: FolderTerms): Promise<boolean> {
      let damagedFile: string | undefined;
      const isPaired = await create(async () => {
        const { serverAddress } = view.get();
        if (!serverAddress) return translate('settings.localHarnesses.error.generic');
        const { connector, secret } = await createConnector(client, { name: terms.name });
        const { id: connectorId, name } = connector;
        const answer = await computer.pair({
          ...terms,
          connectorId,
          name,
          serverUrl: serverAddress,
          token: secret,
        });
        if (answer.status !== 'ok') {
          // Otherwise a folder that nobody lends would stay in the list.
          await deleteConnector(client, connectorId).catch(() => {});
          return pairingErrorText(answer.code);
        }
        damagedFile = answer.setAside;
        await reload();
        return null;
      });
      if (damagedFile) {
        const notice = translate('settings.localHarnesses.listWasDamaged', { file: damagedFile });
        change({ actionProblem: notice });
      }
      return isPaired;
    },

    /** For a connector that will run on another machine. */
    createToken: (name: string) =>
      create(async () => {
        const { connector, secret } = await createConnector(client, { name });
        change({ issued: { connectorId: connector.id, name: connector.name, secret } });
        await reload();
        return null;
      }),

    toggle: (connector: LocalConnectorView) =>
      actOn(connector.connectorId, async () => {
        const { connectorId, state } = connector;
        const answer = await (canPause(state)
          ? computer.pause(connectorId)
          : computer.start(connectorId));
        return answer.status === 'ok' ? null : pairingErrorText(answer.code);
      }),

    rotate: (id: string) =>
      actOn(id, async () => {
        const { connector, secret } = await rotateConnector(client, id);
        if (!managedWith(id)) {
          change({ issued: { connectorId: id, name: connector.name, secret } });
          return null;
        }
        const answer = await computer.update({ connectorId: id, token: secret });
        return answer.status === 'ok' ? null : pairingErrorText(answer.code);
      }),

    remove: (id: string) =>
      actOn(id, async () => {
        if (managedWith(id)) await computer.unpair(id);
        await deleteConnector(client, id);
        if (view.get().issued?.connectorId === id) change({ issued: null });
        return null;
      }),

    dismissToken: () => change({ issued: null }),
  };
}
