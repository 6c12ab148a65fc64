/*
 * Presents a Chromium page as an Electron window. The constructor registers the window and starts
 * to open it at once, while loadURL waits until the page is attached. What the page reports comes
 * back through one handler, which turns it into window events, theme changes or menu commands. The
 * open windows and the focused one are shared by the whole module, and the application is told
 * when the last window has closed.
 */
import type { BrowserWindow, BrowserWindowConstructorOptions, WindowEvents } from './api';
import { app } from './application';
import { control } from './control';
import { cancellable, emitterOf } from './emitter';
import { menuAccelerators, pressAccelerator } from './menu';
import { nativeTheme, showTheme } from './nativeTheme';
import { openWindow } from './openWindow';
import { PageContents, type PageReport } from './pageContents';
import { grantPermissions } from './session';

const PAGE_KIND: Record<string, unknown> = {
  sandbox: true,
  contextIsolation: true,
  webSecurity: true,
  nodeIntegration: false,
};

const openWindows: HostWindow[] = [];
let focused: HostWindow | undefined;

control?.on('leave', () => focused?.leave());

export class HostWindow extends emitterOf<WindowEvents>() implements BrowserWindow {
  static getFocusedWindow = (): HostWindow | null => focused ?? null;
  /**
   * A copy, so that a caller can close windows while it walks through the list.
   */
  static getAllWindows = (): HostWindow[] => [...openWindows];

  readonly webContents: PageContents;
  #title: string;
  #fullScreen = false;
  #opened: Promise<void>;

  constructor(options: BrowserWindowConstructorOptions = {}) {
    super();
    const { preload, ...pageKind } = options.webPreferences ?? {};
    // The types say the same, but the bundle that runs here has none.
    for (const [name, value] of Object.entries(pageKind)) {
      // An option that isn't in the table is compared with undefined and refused as well:
      // nodeIntegration: true fails against false, and an unlisted name fails with any value but
      // undefined.
      if (value !== PAGE_KIND[name]) {
        throw new Error(
          `This host offers sandboxed and isolated pages only, not ${name}: ${value}.`,
        );
      }
    }
    this.#title = options.title ?? app.name;
    this.webContents = new PageContents({
      bridgePath: preload,
      accelerators: menuAccelerators,
      onReport: (report) => this.#onReport(report),
    });
    openWindows.push(this);
    // Runs before the caller holds the window, so nobody hears its first "focus", but the window
    // that had the focus emits "blur".
    this.#setFocused(true);
    this.#opened = this.#open(options);
    // A window that couldn't open leaves the list again. loadURL awaits the same promise, so its
    // caller still gets the error.
    this.#opened.catch(() => this.#close());
  }

  async loadURL(url: string): Promise<void> {
    this.webContents.beginLoad(url);
    await this.#opened;
    // Comes before the load, so that the permissions are settled when the page's scripts start.
    await grantPermissions(this.webContents);
    await this.webContents.load(url);
  }

  /** Chromium shows its windows itself, in the window's own colour until the page is drawn. */
  show(): void {
    this.focus();
  }

  focus(): void {
    this.#setFocused(true);
    this.webContents.session?.send('Page.bringToFront').catch(() => {});
  }

  /** The person turns to another application. */
  leave(): void {
    this.#setFocused(false);
  }

  restore(): void {
    this.focus();
  }

  close(): void {
    // Only asks the page to close. The bookkeeping is done in #close, which runs when openWindow
    // calls back.
    this.webContents.session?.send('Page.close').catch(() => {});
  }

  isDestroyed = (): boolean => this.webContents.isDestroyed();
  isFocused = (): boolean => focused === this;
  /** Bringing a window to the front restores it here. */
  isMinimized = (): boolean => false;
  isFullScreen = (): boolean => this.#fullScreen;
  getTitle = (): string => this.#title;

  /** A question in the window, which stands still until the person has answered. */
  async ask(question: string, proposal: string): Promise<string | null> {
    // JSON.stringify makes both texts into script literals, so a quotation mark or a line break in
    // them can't end the string early.
    const expression = `prompt(${JSON.stringify(question)}, ${JSON.stringify(proposal)})`;
    const answer = await this.webContents.session?.send('Runtime.evaluate', { expression });
    // Null stands for a dismissed question and for a window without a session. An empty answer
    // stays an empty string.
    return answer?.result.value ?? null;
  }

  setBackgroundColor(color: string): void {
    this.webContents.session
      ?.send('Emulation.setDefaultBackgroundColorOverride', { color: rgb(color) })
      .catch(() => {});
  }

  async #open(options: BrowserWindowConstructorOptions): Promise<void> {
    const { width = 800, height = 600, backgroundColor = '#ffffff' } = options;
    const blank = { width, height, title: this.#title, background: backgroundColor };
    const page = await openWindow(blank, () => this.#close());
    await this.webContents.attach(page);
    // Once only: later loads in the same window don't emit "ready-to-show" again.
    this.webContents.once('did-finish-load', () => this.emit('ready-to-show'));
    // Part of #opened, so loadURL doesn't load anything until the theme is set.
    await showTheme(this.webContents);
  }

  #close(): void {
    // Both a failed opening and the end of the page lead here. A second run would get -1 from
    // indexOf, and splice would then drop another window from the list.
    if (this.isDestroyed()) return;
    this.webContents.destroy();
    openWindows.splice(openWindows.indexOf(this), 1);
    if (focused === this) focused = undefined;
    this.emit('closed');
    // Comes after "closed", so a listener that opens a new window there keeps the application
    // running.
    if (openWindows.length === 0) app.windowsClosed();
  }

  #setFocused(isFocused: boolean): void {
    // Also ignores a late loss of focus: once window B has taken over from A, a report that A lost
    // it changes nothing.
    if (isFocused === this.isFocused()) return;
    const before = focused;
    // Changed before the events, so that listeners of both already see the new state.
    focused = isFocused ? this : undefined;
    before?.emit('blur');
    focused?.emit('focus');
  }

  #onReport(report: PageReport): void {
    switch (report.type) {
      case 'focus':
        this.#setFocused(report.focused);
        break;
      case 'dark':
        nativeTheme.reportSystem(report.dark);
        break;
      case 'fullScreen':
        this.#fullScreen = report.fullScreen;
        this.emit(report.fullScreen ? 'enter-full-screen' : 'leave-full-screen');
        break;
      case 'title':
        this.#onTitle(report.title);
        break;
      case 'accelerator':
        pressAccelerator(report.keys);
        break;
    }
  }

  /** Chromium shows the document's title, so a refused one is taken back there. */
  #onTitle(title: string): void {
    const event = cancellable({});
    this.emit('page-title-updated', event, title);
    if (event.defaultPrevented) this.webContents.tell({ type: 'title', title: this.#title });
    else this.#title = title;
  }
}

function rgb(color: string): { r: number; g: number; b: number } {
  // Expects # and six hex digits: #1e90ff becomes 30, 144, 255.
  const value = Number.parseInt(color.slice(1), 16);
  return { r: value >> 16, g: (value >> 8) & 255, b: value & 255 };
}
