// The page's only way to the main process. Nothing here throws: where there is
// no bridge, or a call fails, the caller gets an ordinary answer that says so.
import type {
  AppearanceMode,
  ChannelFailure,
  CredentialBag,
  LocalConnectorBridge,
  LocalConnectorPairRequest,
  LocalConnectorPrompt,
  LocalConnectorPromptResponse,
  LocalConnectorUpdateRequest,
  LocalConnectorView,
  SignInStatus,
  TovraneBridge,
  Unsubscribe,
  UpdateState,
} from '@tovrane/shared/bridge';
import type { Locale } from '@tovrane/shared/locale';

declare global {
  /** Absent when the page runs in an ordinary browser. */
  var tovrane: TovraneBridge | undefined;
}

const failed: ChannelFailure = { status: 'error', code: 'IPC_ERROR' };
const idle: UpdateState = { status: 'idle' };
const ignore = () => {};

export function createBridgeClients(findBridge: () => TovraneBridge | undefined) {
  async function ask<Answer, Otherwise>(
    request: (bridge: TovraneBridge) => Promise<Answer>,
    otherwise: Otherwise,
  ): Promise<Answer | Otherwise> {
    const bridge = findBridge();
    if (!bridge) return otherwise;
    try {
      return await request(bridge);
    } catch {
      return otherwise;
    }
  }

  function listen(subscribe: (bridge: TovraneBridge) => Unsubscribe): Unsubscribe {
    const bridge = findBridge();
    if (!bridge) return ignore;
    try {
      return subscribe(bridge);
    } catch {
      return ignore;
    }
  }

  const tokenBridgeClient = {
    /** What the orchestrator's clients send; empty whenever it can't be read. */
    async get(): Promise<CredentialBag> {
      const answer = await tokenBridgeClient.getState();
      return answer.status === 'configured' ? answer.credentials : {};
    },
    /** The store's own answer, which also tells why there is nothing to send. */
    getState: () => ask((bridge) => bridge.token.get(), failed),
    set: (credentials: CredentialBag) => ask((bridge) => bridge.token.set(credentials), failed),
  };

  const readAppInfo = () => ask((bridge) => bridge.app.info(), failed);
  const appBridgeClient = {
    async edition() {
      const info = await readAppInfo();
      return info.status === 'ok' ? info.edition : null;
    },
    async version() {
      const info = await readAppInfo();
      return info.status === 'ok' ? info.version : null;
    },
  };

  const updateBridgeClient = {
    async state(): Promise<UpdateState> {
      const answer = await ask((bridge) => bridge.update.state(), idle);
      return 'code' in answer ? idle : answer;
    },
    install: () => ask((bridge) => bridge.update.install(), failed),
    onChanged: (listener: (state: UpdateState) => void) =>
      listen((bridge) => bridge.update.onChanged(listener)),
  };

  const shellBridgeClient = {
    open: (url: string) =>
      ask((bridge) => bridge.shell.openExternal(url), { status: 'failed' } as const),
  };

  async function signIn(
    request: (bridge: TovraneBridge) => Promise<SignInStatus>,
  ): Promise<SignInStatus> {
    return findBridge() ? ask(request, failed) : { status: 'unconfigured' };
  }
  const authBridgeClient = {
    status: () => signIn((bridge) => bridge.auth.status()),
    start: () => signIn((bridge) => bridge.auth.start()),
    complete: (code: string) => signIn((bridge) => bridge.auth.complete(code)),
    signOut: () => signIn((bridge) => bridge.auth.signOut()),
    onChanged: (listener: (status: SignInStatus) => void) =>
      listen((bridge) => bridge.auth.onChanged(listener)),
  };

  const menuBridgeClient = {
    onNewBot: (listener: () => void) => listen((bridge) => bridge.menu.onNewBot(listener)),
  };

  const askConnectors = <Answer>(
    request: (connectors: LocalConnectorBridge) => Promise<Answer>,
  ): Promise<Answer | ChannelFailure> => ask((bridge) => request(bridge.localConnector), failed);
  const localConnectorBridgeClient = {
    isSupported: () => Boolean(findBridge()?.localConnector),
    detectHarnesses: (refresh = false) =>
      askConnectors((connectors) => connectors.detectHarnesses(refresh)),
    pickFolder: () => askConnectors((connectors) => connectors.pickFolder()),
    list: () => askConnectors((connectors) => connectors.list()),
    pair: (request: LocalConnectorPairRequest) =>
      askConnectors((connectors) => connectors.pair(request)),
    start: (connectorId: string) => askConnectors((connectors) => connectors.start(connectorId)),
    pause: (connectorId: string) => askConnectors((connectors) => connectors.pause(connectorId)),
    update: (request: LocalConnectorUpdateRequest) =>
      askConnectors((connectors) => connectors.update(request)),
    unpair: (connectorId: string) => askConnectors((connectors) => connectors.unpair(connectorId)),
    currentPrompt: () => ask((bridge) => bridge.localConnector.currentPrompt(), null),
    respondPrompt: (response: LocalConnectorPromptResponse) =>
      ask((bridge) => bridge.localConnector.respondPrompt(response), false),
    onStateChanged: (listener: (connectors: LocalConnectorView[]) => void) =>
      listen((bridge) => bridge.localConnector.onStateChanged(listener)),
    onPrompt: (listener: (prompt: LocalConnectorPrompt | null) => void) =>
      listen((bridge) => bridge.localConnector.onPrompt(listener)),
  };

  return {
    tokenBridgeClient,
    readToken: tokenBridgeClient.get,
    appBridgeClient,
    updateBridgeClient,
    shellBridgeClient,
    authBridgeClient,
    menuBridgeClient,
    localConnectorBridgeClient,
    setAppLocale(locale: Locale): void {
      void ask((bridge) => bridge.app.setLocale(locale), false);
    },
    setAppTheme(mode: AppearanceMode): void {
      void ask((bridge) => bridge.app.setTheme(mode), false);
    },
  };
}

export const {
  tokenBridgeClient,
  readToken,
  appBridgeClient,
  updateBridgeClient,
  shellBridgeClient,
  authBridgeClient,
  menuBridgeClient,
  localConnectorBridgeClient,
  setAppLocale,
  setAppTheme,
} = createBridgeClients(() => globalThis.tovrane);
