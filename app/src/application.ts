// Puts the application together. The order matters: every channel is there
// before the first window, and the data folders are fixed before the name changes.
import path from 'node:path';
import { desktopAuthScheme } from '@tovrane/shared/auth';
import type { SignInStatus } from '@tovrane/shared/bridge';
import { DEFAULT_LOCALE, matchSupportedLocale, type Locale } from '@tovrane/shared/locale';
import {
  app,
  BrowserWindow,
  ipcMain,
  Menu,
  nativeTheme,
  net,
  protocol,
  safeStorage,
  session,
  shell,
} from 'electron';
import { chooseKeyring } from './credentials/keyring';
import { createOwnSession } from './credentials/ownSession';
import { pinnedSignInStore, pinOrchestrator } from './credentials/pinnedStore';
import { storedSession } from './credentials/storedSession';
import { createTokenStore, registerTokenIpc, type TokenStore } from './credentials/tokenStore';
import type { DesktopBuild } from './edition/desktopBuild';
import { applicationId, isMacSigned, registerAppInfoIpc } from './edition/edition';
import { AUTH_CHANGED_CHANNEL, UPDATE_CHANGED_CHANNEL } from './ipc/channels';
import type { ChannelOptions } from './ipc/guardedIpc';
import { isTrustedRendererSender } from './ipc/rendererLocation';
import { registerLocalConnectors, type LocalConnectors } from './localConnectors/localConnectors';
import { applicationMenuTemplate, registerLocaleIpc } from './menu/applicationMenu';
import { menuLabels } from './menu/menuLabels';
import { isDesktopAuthCallback } from './signIn/authCallback';
import { createAuthExchange } from './signIn/authExchange';
import {
  createSignInController,
  registerAuthIpc,
  type SignInController,
} from './signIn/signInController';
import { registerSignInProtocol } from './signIn/signInProtocol';
import type { Fetch } from './signIn/guardedFetch';
import { realUpdater } from './updates/realUpdater';
import {
  createUpdateController,
  downloadPageUrl,
  registerUpdateIpc,
} from './updates/updateController';
import { registerMediaPermissions } from './windows/mediaPermission';
import { registerOpenExternalIpc } from './windows/openExternal';
import { registerPageFiles } from './windows/pageFiles';
import { createRendererWindows } from './windows/rendererWindows';
import { registerThemeIpc } from './windows/windowThemeIpc';

const openInBrowser = (url: string) => shell.openExternal(url);

/** The pages' own way to the network: the person's proxy and certificates count for both. */
const fetch: Fetch = (input, init) => net.fetch(input instanceof URL ? input.href : input, init);

/**
 * The calls have an order. createApplication runs before the platform is ready, because it chooses
 * the keyring, and start runs after. A launch handed over before start can bring no sign-in link,
 * since the controller that takes it doesn't exist yet.
 */
export interface Application {
  /** Runs once the platform is ready. */
  start(): void;
  /** Another launch of the application handed over its arguments and ended. */
  receiveLaunch(launchArguments: readonly string[]): void;
  stop(): void;
  /** What the end of the process has to wait for, if anything. */
  ending(): Promise<void> | undefined;
  isSignInLink(text: unknown): text is string;
}

export function createApplication(build: DesktopBuild): Application {
  const { edition, isRendererDocument } = build;
  const isMac = process.platform === 'darwin';
  chooseKeyring();
  const windows = createRendererWindows({
    entry: build.rendererEntry,
    isRendererDocument,
    bridgePath: path.join(import.meta.dirname, 'bridge.cjs'),
  });
  // These three stay undefined until start runs registerIpc or installs the menu. Callbacks may
  // fire in between, which is why they reach the connectors with `?.`.
  let signIn: SignInController | undefined;
  let localConnectors: LocalConnectors | undefined;
  let menuLocale: Locale | undefined;

  const isSignInLink = (text: unknown) => isDesktopAuthCallback(text, edition.edition);

  /** Takes any text. What isn't a sign-in link of this edition is left alone, and none is logged. */
  function consumeDeepLink(url: string | undefined): void {
    // An ordinary launch ends here: its last argument is a program path, a flag or nothing, and no
    // window is focused for it. The same goes for a link that comes before registerIpc has made
    // the controller.
    if (!signIn || !isSignInLink(url)) return;
    windows.focusRendererWindow();
    // The empty catch keeps a failed sign-in from becoming an unhandled rejection whose text might
    // carry the link.
    signIn.handleCallback(url).catch(() => {});
  }

  // Connectors follow the sign-in before the pages hear of it. A status that is neither signed-in
  // nor signed-out, such as unconfigured, leaves them as they are and is just broadcast.
  function broadcastAuthStatus(status: SignInStatus): void {
    if (status.status === 'signed-in') localConnectors?.startAutoConnect();
    if (status.status === 'signed-out') {
      localConnectors?.stopAll();
      // Responses cached for the person who left shouldn't serve the next one. Clearing isn't
      // awaited, so a failure doesn't hold up the broadcast.
      session.defaultSession.clearCache().catch(() => {});
    }
    windows.broadcast(AUTH_CHANGED_CHANNEL, status);
  }

  function installApplicationMenu(): void {
    // The system's languages count only while no locale is set. After a page has sent one, `??=`
    // keeps it when the menu is built again.
    menuLocale ??= matchSupportedLocale(app.getPreferredSystemLanguages()) ?? DEFAULT_LOCALE;
    const template = applicationMenuTemplate({
      isMac,
      labels: menuLabels(menuLocale),
      onNewBot: windows.promptNewBot,
      onNewWindow: windows.createMainWindow,
    });
    Menu.setApplicationMenu(Menu.buildFromTemplate(template));
  }

  function registerIpc(): void {
    const channels: ChannelOptions = {
      ipcMain,
      // The windows are asked for on every event, so one opened after this registration is
      // accepted and a closed one no longer is.
      isTrustedSender: (event) =>
        isTrustedRendererSender(event, windows.openWindows(), isRendererDocument),
    };

    const files = { safeStorage, userDataPath: app.getPath('userData') };
    // One store on the disk gets two faces. What the main process writes through `store` is noted
    // as the person's own session, while pages write through `ofPages`, which never makes a
    // session their own. Swapping the two would let a page's session pass for the person's.
    const ownSession = createOwnSession({ ...files, store: createTokenStore(files) });
    // In the cloud edition both faces are tied to the address of the build, so neither the pages
    // nor the main process goes round the pin. The self-hosted edition has no such address and
    // uses the store unchanged.
    const inEdition = (inner: TokenStore) =>
      edition.edition === 'cloud' ? pinOrchestrator(inner, edition.orchestratorUrl) : inner;
    const store = inEdition(ownSession.store);
    registerTokenIpc({ ...channels, store: inEdition(ownSession.ofPages) });

    signIn = createSignInController({
      edition: edition.edition,
      store:
        edition.edition === 'cloud' ? pinnedSignInStore(store, edition.orchestratorUrl) : store,
      exchange: createAuthExchange({ openExternal: openInBrowser, fetch }),
      onChanged: broadcastAuthStatus,
      // This handler and broadcastAuthStatus can both run before localConnectors is assigned
      // further down. Such an early call does nothing, and the check of the stored token at the
      // end of registerIpc makes up for a missed start.
      onSessionKnown: (isKnown) =>
        isKnown ? localConnectors?.startAutoConnect() : localConnectors?.stopAll(),
      fetch,
    });
    registerAuthIpc({ ...channels, controller: signIn });

    registerOpenExternalIpc({ ...channels, open: openInBrowser });
    registerAppInfoIpc({
      ...channels,
      info: { edition: edition.edition, version: app.getVersion() },
    });
    registerLocaleIpc({
      ...channels,
      onLocale(locale) {
        // A page may send the locale that is already in use, and the menu is then left standing.
        // Otherwise the locale has to be set before the rebuild, which reads its labels by it.
        if (locale === menuLocale) return;
        menuLocale = locale;
        installApplicationMenu();
      },
    });
    registerThemeIpc({
      ...channels,
      onTheme(mode) {
        nativeTheme.themeSource = mode;
        // Window backgrounds are set at once for a page's choice. The 'updated' listener put up in
        // start covers changes that come from the system.
        windows.syncWindowBackgrounds();
      },
    });

    const updates = createUpdateController({
      updater: realUpdater((line) => console.log(`[tovrane:update] ${line}`)),
      canInstall: !isMac || isMacSigned(build.packageJson),
      mayInstallAtQuit: process.platform !== 'linux',
      downloadPageUrl: downloadPageUrl(edition.edition, process.platform, process.arch),
      openExternal: openInBrowser,
      onChanged: (state) => windows.broadcast(UPDATE_CHANGED_CHANNEL, state),
      log: (line) => console.warn(`[tovrane:update] ${line}`),
    });
    registerUpdateIpc({ ...channels, controller: updates });
    // Only a packaged application looks for updates. The channels are registered in either case,
    // so a page's request finds a handler in development too.
    if (build.packaged) updates.start();

    localConnectors = registerLocalConnectors({
      ...channels,
      windows,
      // Passed as functions and not as values, because session and locale change while the
      // application runs. Each call reads the store again, and isOwn tells whether that session
      // was obtained by the application or brought by a page.
      session: () => ({ ...storedSession(store), isOwn: ownSession.isStored() }),
      locale: () => menuLocale ?? DEFAULT_LOCALE,
      fetch,
    });
    // A session kept from an earlier run starts the connectors without waiting for a sign-in
    // event.
    if (storedSession(store).token) localConnectors.startAutoConnect();
  }

  return {
    start() {
      // Setting a path to its present value looks idle, but it turns a folder derived from the
      // name into a fixed one. This has to precede registerIpc as well, which takes the userData
      // path for the credential files.
      if (build.packaged && edition.edition === 'selfhosted') {
        // The folders follow the name, and so would the person's credentials.
        app.setPath('userData', app.getPath('userData'));
        app.setPath('sessionData', app.getPath('sessionData'));
        app.setName('Tovrane Lite');
      }
      if (build.packaged && process.platform === 'win32') {
        // Else the taskbar and the notifications belong to no installed application.
        app.setAppUserModelId(applicationId(edition.edition));
      }
      registerSignInProtocol(desktopAuthScheme(edition.edition), consumeDeepLink);
      registerIpc();
      registerPageFiles({
        protocol,
        pageFolder: build.pageFolder,
        // Without the bypass, an address whose scheme has a handler in this application would be
        // sent to that handler again instead of being read.
        read: (address) => net.fetch(address, { bypassCustomProtocolHandlers: true }),
      });
      registerMediaPermissions({
        session: session.defaultSession,
        isRendererContents: windows.isRendererContents,
      });
      installApplicationMenu();
      nativeTheme.on('updated', windows.syncWindowBackgrounds);
      windows.createMainWindow();
      // A link that launched the application is its last argument. It is taken only now, because
      // it needs the controller from registerIpc and a window to focus.
      consumeDeepLink(process.argv.at(-1));
      app.on('activate', () => {
        // On macOS the application outlives its last window, and a click on its Dock icon should
        // open a new one.
        if (BrowserWindow.getAllWindows().length === 0) windows.createMainWindow();
      });
    },
    receiveLaunch(launchArguments) {
      // The window comes forward even when the arguments hold no link, so a second launch visibly
      // does something.
      windows.focusRendererWindow();
      consumeDeepLink(launchArguments.at(-1));
    },
    stop() {
      localConnectors?.stopAll();
    },
    ending: () => localConnectors?.endAgents(),
    isSignInLink,
  };
}
