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
import { createLoader, settledOrLate } from '../../store/createLoader';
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
  /** Those that this computer was asked to run and has yet to answer for, by their ids. */
  connecting: readonly string[];
  /** Null until this computer was searched. */
  harnesses: readonly DetectedHarness[] | null;
  serverAddress: string | null;
  loadProblem: string | null;
  /** Of what the person did, until they do something else. */
  actionProblem: string | null;
  /** What they have to know of something that worked. */
  notice: string | null;
  issued: IssuedToken | null;
}

const AT_FIRST: LocalFoldersView = {
  connectors: null,
  managed: [],
  connecting: [],
  harnesses: null,
  serverAddress: null,
  loadProblem: null,
  actionProblem: null,
  notice: null,
  issued: null,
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
    const answer = await computer.detectHarnesses(refresh);
    if (answer.status === 'ok') change({ harnesses: answer.harnesses });
  }

  /** Gives whether it worked; if not, the problem is told. */
  async function act(work: () => Promise<string | null>): Promise<boolean> {
    change({ actionProblem: null, notice: null });
    const actionProblem = await work().catch((error: unknown) => toApiFailure(error).message);
    change({ actionProblem });
    // One that never comes must not keep the person from pausing what is connecting.
    await settledOrLate(reload());
    return actionProblem === null;
  }

  /** It may first wait for the orchestrator. */
  async function connect(id: string) {
    change({ connecting: [...view.get().connecting, id] });
    const answer = await computer.start(id);
    change({ connecting: view.get().connecting.filter((other) => other !== id) });
    return answer;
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

    pair: (terms: FolderTerms) =>
      act(async () => {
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
        const file = answer.setAside;
        if (file) change({ notice: translate('settings.localHarnesses.listWasDamaged', { file }) });
        return null;
      }),

    /** For a connector that will run on another machine. */
    createToken: (name: string) =>
      act(async () => {
        const { connector, secret } = await createConnector(client, { name });
        change({ issued: { connectorId: connector.id, name: connector.name, secret } });
        return null;
      }),

    toggle: (connector: LocalConnectorView) =>
      act(async () => {
        const { connectorId, state } = connector;
        const answer = await (canPause(state) ? computer.pause(connectorId) : connect(connectorId));
        return answer.status === 'ok' ? null : pairingErrorText(answer.code);
      }),

    rotate: (id: string) =>
      act(async () => {
        const { connector, secret } = await rotateConnector(client, id);
        if (!managedWith(id)) {
          change({ issued: { connectorId: id, name: connector.name, secret } });
          return null;
        }
        const answer = await computer.update({ connectorId: id, token: secret });
        return answer.status === 'ok' ? null : pairingErrorText(answer.code);
      }),

    remove: (id: string) =>
      act(async () => {
        if (managedWith(id)) await computer.unpair(id);
        await deleteConnector(client, id);
        if (view.get().issued?.connectorId === id) change({ issued: null });
        return null;
      }),

    dismissToken: () => change({ issued: null }),
  };
}
