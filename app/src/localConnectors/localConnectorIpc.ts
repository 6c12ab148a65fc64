/*
 * Answers the pages' requests about local connectors and decides which of them reach the manager.
 * Requests to pair, start or update first pass a check that the connector belongs to the current
 * account and that the session stayed the same meanwhile. Pairing and updating then also need a
 * folder that was chosen in the system's dialog or is already lent on terms at least as strict.
 * The choices are kept in memory per registration, so they are gone after a restart.
 */
import type {
  FolderPickResult,
  LocalConnectorAnswer,
  LocalConnectorError,
} from '@tovrane/shared/bridge';
import { z } from '@tovrane/shared/zod';
import { isSameSession } from '../credentials/storedSession';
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
import type { AccountSession } from './ownConnectors';
import type { ConnectorEnvironment } from './shellEnvironment';

interface LocalConnectorIpcOptions extends ChannelOptions {
  manager: LocalConnectorManager;
  readEnvironment: (refresh?: boolean) => Promise<ConnectorEnvironment>;
  /** Tells the person for which server they choose. */
  pickFolder: (address: string) => Promise<FolderPickResult>;
  session: () => AccountSession;
  /** Raises while nobody can tell. */
  isOwn: (account: AccountSession, connectorId: string) => Promise<boolean>;
}

const ConnectorSchema = z.object({ connectorId: z.string().trim() });
const TermsSchema = z.object({ confirmInApp: z.boolean(), reportMode: z.string() });
const FolderSchema = TermsSchema.extend({ directory: z.string(), serverUrl: z.string() });
type Folder = z.infer<typeof FolderSchema>;
/**
 * The terms are optional here, so a change may name just one of them. Directory and server aren't
 * part of the schema, and parsing drops them from a request that has them.
 */
const ChangeSchema = ConnectorSchema.extend(TermsSchema.partial().shape);

const refusal = (code: LocalConnectorError['code']): LocalConnectorError => ({
  status: 'error',
  code,
});

/**
 * Whoever lends a folder runs programs in it. So a page starts only the person's own connectors,
 * and only as the person chose in the system's dialog.
 */
export function registerLocalConnectorIpc({
  manager,
  readEnvironment,
  pickFolder,
  session,
  isOwn,
  ...channels
}: LocalConnectorIpcOptions): void {
  const register = guardedIpc(channels);
  /** Each with the session that it was chosen for: a page can store another one. */
  const chosenFolders = new Map<string, AccountSession>();

  async function choose(): Promise<FolderPickResult> {
    // Read once, before the dialog opens. The choice then belongs to the session whose address the
    // person saw, even if another is stored while the dialog is open.
    const chosenFor = session();
    const answer = await pickFolder(chosenFor.address);
    // Keyed by directory, so choosing the same folder again replaces the session it was chosen
    // for.
    if (answer.status === 'selected') chosenFolders.set(answer.directory, chosenFor);
    return answer;
  }

  async function forOwn(
    request: unknown,
    act: (account: AccountSession, env: ConnectorEnvironment) => LocalConnectorAnswer,
  ): Promise<LocalConnectorAnswer> {
    const { data: connector } = ConnectorSchema.safeParse(request);
    // Taken before the awaits below and compared with the session after them. A switch of account
    // in between ends in a refusal, not in an act for the wrong one.
    const account = session();
    // A malformed request never gets as far as isOwn. If isOwn raises, the error passes through to
    // the guard, which answers with its fixed failure.
    const isTheirs = connector && (await isOwn(account, connector.connectorId));
    const env = await readEnvironment();
    // Who signed out meanwhile has stopped every folder.
    return isTheirs && isSameSession(account, session())
      ? act(account, env)
      : refusal('INVALID_INPUT');
  }

  // When the manager can't list, nothing counts as lent, so only a fresh choice lets a folder
  // through.
  const lentFolders = () => {
    const listed = manager.list();
    return listed.status === 'ok' ? listed.connectors : [];
  };

  /**
   * A folder that is lent already may be lent again, but with no fewer questions to the person, and no
   * more that leaves the computer.
   */
  function lend(
    folder: Folder,
    account: AccountSession,
    act: () => LocalConnectorAnswer,
  ): LocalConnectorAnswer {
    const chosenFor = chosenFolders.get(folder.directory);
    // A choice made under another session doesn't count, even for the same directory.
    const isChosen = chosenFor !== undefined && isSameSession(chosenFor, account);
    // Suppose a folder is lent with confirmInApp true and reportMode 'summary'. Asking for
    // confirmInApp false fails the third condition, and asking for 'full' fails the fourth; both
    // then need a new choice. The way back, to more questions or to 'summary', passes.
    const isLentSo = lentFolders().some(
      ({ directory, serverUrl, confirmInApp, reportMode }) =>
        directory === folder.directory &&
        serverUrl === folder.serverUrl &&
        (folder.confirmInApp || !confirmInApp) &&
        (folder.reportMode === 'summary' || reportMode === 'full'),
    );
    if (!isChosen && !isLentSo) return refusal('INVALID_DIRECTORY');
    // The choice is used up only on success, so a failed attempt can be repeated without opening
    // the dialog again.
    const answer = act();
    // One choice is good for one time. Another window may have another folder chosen.
    if (answer.status === 'ok') chosenFolders.delete(folder.directory);
    return answer;
  }

  function pair(
    request: unknown,
    account: AccountSession,
    env: ConnectorEnvironment,
  ): LocalConnectorAnswer {
    const { data: folder } = FolderSchema.safeParse(request);
    // Trailing slashes are removed from the page's address only, so the account's address has to
    // be stored without them to match.
    return folder && withoutTrailingSlashes(folder.serverUrl) === account.address
      ? lend(folder, account, () => manager.pair(request, env))
      : refusal('INVALID_INPUT');
  }

  function update(
    request: unknown,
    account: AccountSession,
    env: ConnectorEnvironment,
  ): LocalConnectorAnswer {
    const { data: change } = ChangeSchema.safeParse(request);
    // An invalid request leaves change undefined, which matches no connector; the next line tells
    // the two failures apart.
    const lent = lentFolders().find(({ connectorId }) => connectorId === change?.connectorId);
    if (!change || !lent) return refusal(change ? 'NOT_FOUND' : 'INVALID_INPUT');
    // The change is laid over the current terms, so whatever it omits stays as lent, and directory
    // and server come from the manager's list, not from the page.
    return lend({ ...lent, ...change }, account, () => manager.update(request, env));
  }

  // Only a literal true asks for a refresh; any other value from the page counts as no.
  register(DETECT_HARNESSES_CHANNEL, async (refresh) =>
    manager.detectHarnesses(await readEnvironment(refresh === true)),
  );
  register(PICK_FOLDER_CHANNEL, choose);
  // Manager methods are handed over bare here and below, so they are called without their object
  // and must not depend on this.
  register(LIST_CONNECTORS_CHANNEL, manager.list);
  register(PAIR_CONNECTOR_CHANNEL, (request) =>
    forOwn(request, (account, env) => pair(request, account, env)),
  );
  // This channel receives the bare id, so it is wrapped to fit the schema that forOwn parses.
  register(START_CONNECTOR_CHANNEL, (connectorId) =>
    forOwn({ connectorId }, (_account, env) => manager.start(connectorId, env)),
  );
  register(PAUSE_CONNECTOR_CHANNEL, manager.pause);
  register(UPDATE_CONNECTOR_CHANNEL, (request) =>
    forOwn(request, (account, env) => update(request, account, env)),
  );
  register(UNPAIR_CONNECTOR_CHANNEL, manager.unpair);
  // The callers of these two expect a prompt or a yes or no, not a status record, so the fixed
  // failures are spelled out.
  register(CURRENT_PROMPT_CHANNEL, manager.currentPrompt, { unauthorized: null, failed: null });
  register(RESPOND_PROMPT_CHANNEL, manager.respondPrompt, { unauthorized: false, failed: false });
}
