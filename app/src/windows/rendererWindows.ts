// The windows that show the app's page. Facts about the machine go to all of
// them, an action to exactly one.
import { app, BrowserWindow, nativeTheme, shell, type WebContents } from 'electron';
import { NEW_BOT_CHANNEL, WINDOW_FULLSCREEN_CHANNEL, type EventChannel } from '../ipc/channels';
import { openableUrl } from './openExternal';
import { spacedOut } from './spacedOut';
import { windowBackgroundColor } from './windowPresentation';

interface RendererWindowsOptions {
  /** The address that every window loads. */
  entry: string;
  isRendererDocument: (url: unknown) => boolean;
  bridgePath: string;
}

/** A page that is gone again at once would be loaded without end. */
const BETWEEN_LOADS_MS = 60_000;

export type RendererWindows = ReturnType<typeof createRendererWindows>;

export function createRendererWindows(options: RendererWindowsOptions) {
  const { entry, isRendererDocument, bridgePath } = options;
  /** In the order of their creation. */
  const rendererWindows = new Set<BrowserWindow>();

  const openWindows = () => [...rendererWindows].filter((window) => !window.isDestroyed());

  /** The focused one of the app's windows, else the oldest. */
  function windowInFront(): BrowserWindow | undefined {
    const open = openWindows();
    return open.find((window) => window === BrowserWindow.getFocusedWindow()) ?? open[0];
  }

  function createMainWindow(): BrowserWindow {
    const window = new BrowserWindow({
      width: 1440,
      height: 900,
      minWidth: 980,
      minHeight: 600,
      title: app.name,
      backgroundColor: windowBackgroundColor(nativeTheme.shouldUseDarkColors),
      show: false,
      ...(process.platform === 'darwin' && {
        titleBarStyle: 'hidden',
        trafficLightPosition: { x: 14, y: 28 },
      }),
      webPreferences: {
        preload: bridgePath,
        sandbox: true,
        contextIsolation: true,
        nodeIntegration: false,
      },
    });
    const contents = window.webContents;
    // Both editions load the same page, so only the application knows its name.
    window.on('page-title-updated', (event) => event.preventDefault());

    const sendFullScreen = () => {
      if (!contents.isDestroyed()) {
        contents.send(WINDOW_FULLSCREEN_CHANNEL, window.isFullScreen());
      }
    };
    window.on('enter-full-screen', sendFullScreen);
    window.on('leave-full-screen', sendFullScreen);
    contents.on('did-finish-load', sendFullScreen);

    rendererWindows.add(window);
    window.on('closed', () => rendererWindows.delete(window));
    keepOnRenderer(contents);
    window.once('ready-to-show', () => window.show());
    const load = () => {
      window.loadURL(entry).catch((error: Error) => {
        console.warn(`[tovrane] the window's page did not load: ${error.message}`);
      });
    };
    const loadAgain = spacedOut(() => {
      if (!window.isDestroyed()) load();
    }, BETWEEN_LOADS_MS);
    // Left alone, the window would stay empty for good.
    contents.on('render-process-gone', (_event, { reason }) => {
      console.warn(`[tovrane] a window's page is gone: ${reason}`);
      if (reason !== 'clean-exit') loadAgain();
    });
    load();
    return window;
  }

  /** The bridge belongs to the window and not to the document: no other page may be shown in it. */
  function keepOnRenderer(contents: WebContents): void {
    contents.on('will-navigate', refuseOtherPages);
    contents.on('will-redirect', refuseOtherPages);
    contents.setWindowOpenHandler(({ url }) => {
      openOutside(url);
      return { action: 'deny' };
    });
  }

  function refuseOtherPages(navigation: { url: string; preventDefault: () => void }): void {
    if (isRendererDocument(navigation.url)) return;
    navigation.preventDefault();
    openOutside(navigation.url);
  }

  return {
    openWindows,
    windowInFront,
    createMainWindow,

    focusRendererWindow(): void {
      const [oldest] = rendererWindows;
      if (oldest && !oldest.isDestroyed()) bringToFront(oldest);
    },

    /** Opens one where the application runs without a window. */
    showRendererWindow(): void {
      bringToFront(openWindows()[0] ?? createMainWindow());
    },

    promptNewBot(): void {
      const target = windowInFront() ?? createMainWindow();
      bringToFront(target);
      const contents = target.webContents;
      const send = () => {
        if (!contents.isDestroyed()) contents.send(NEW_BOT_CHANNEL);
      };
      if (contents.isLoadingMainFrame()) contents.once('did-finish-load', send);
      else send();
    },

    /** Sends a fact about the machine, which is the same for every window. */
    broadcast<Value>(channel: EventChannel<Value>, value: NoInfer<Value>): void {
      for (const window of openWindows()) window.webContents.send(channel, value);
    },

    syncWindowBackgrounds(): void {
      const color = windowBackgroundColor(nativeTheme.shouldUseDarkColors);
      for (const window of openWindows()) window.setBackgroundColor(color);
    },

    /** Whether these page contents are one of the windows and still show the app's page. */
    isRendererContents: (contents: WebContents): boolean =>
      openWindows().some((window) => window.webContents === contents) &&
      isRendererDocument(contents.getURL()),
  };
}

function bringToFront(window: BrowserWindow): void {
  if (window.isMinimized()) window.restore();
  window.focus();
}

function openOutside(address: string): void {
  const url = openableUrl(address);
  if (url) shell.openExternal(url).catch(() => {});
}
