// The part of Electron that the application may use. `app` is compiled against
// these types as well as against Electron's own (tsconfig.app.json), and
// api.check.ts holds them against each other: what is missing here, or shaped
// otherwise, doesn't compile.

/** The events of one object, by name, with what their listeners receive. */
type Listening<Events> = Joined<
  {
    [Name in keyof Events]: Events[Name] extends unknown[]
      ? (event: Name, listener: (...values: Events[Name]) => void) => unknown
      : never;
  }[keyof Events]
>;

/** One function with every overload of the union. */
type Joined<Union> = (Union extends unknown ? (value: Union) => void : never) extends (
  value: infer Intersection,
) => void
  ? Intersection
  : never;

export interface Emitting<Events> {
  on: Listening<Events>;
  once: Listening<Events>;
  removeListener: Listening<Events>;
}

export interface CancellableEvent {
  preventDefault(): void;
  readonly defaultPrevented: boolean;
}

export interface AppEvents {
  'second-instance': [event: CancellableEvent, argv: string[], workingDirectory: string];
  'open-url': [event: CancellableEvent, url: string];
  activate: [];
  'before-quit': [event: CancellableEvent];
  'will-quit': [event: CancellableEvent];
  quit: [];
  'window-all-closed': [];
}

export type PathName = 'home' | 'appData' | 'userData' | 'sessionData' | 'temp' | 'exe' | 'logs';

export interface CommandLine {
  hasSwitch(name: string): boolean;
  appendSwitch(name: string, value?: string): void;
}

export interface App extends Emitting<AppEvents> {
  readonly isPackaged: boolean;
  readonly commandLine: CommandLine;
  name: string;
  getName(): string;
  setName(name: string): void;
  getVersion(): string;
  getAppPath(): string;
  getPath(name: PathName): string;
  setPath(name: PathName, path: string): void;
  getPreferredSystemLanguages(): string[];
  /** False when another instance runs; it has received this one's arguments then. */
  requestSingleInstanceLock(): boolean;
  setAppUserModelId(id: string): void;
  setAsDefaultProtocolClient(protocol: string, path?: string, args?: string[]): boolean;
  whenReady(): Promise<void>;
  /** Starts it again, with these arguments, once this process has ended. */
  relaunch(options?: { args?: string[] }): void;
  quit(): void;
  exit(code?: number): void;
}

export interface WindowEvents {
  closed: [];
  focus: [];
  blur: [];
  'ready-to-show': [];
  'enter-full-screen': [];
  'leave-full-screen': [];
  'page-title-updated': [event: CancellableEvent, title: string];
}

export interface BrowserWindowConstructorOptions {
  width?: number;
  height?: number;
  minWidth?: number;
  minHeight?: number;
  title?: string;
  backgroundColor?: string;
  show?: boolean;
  titleBarStyle?: 'default' | 'hidden' | 'hiddenInset';
  trafficLightPosition?: { x: number; y: number };
  webPreferences?: {
    preload?: string;
    // This host has no other kind of page.
    sandbox?: true;
    contextIsolation?: true;
    nodeIntegration?: false;
    webSecurity?: true;
  };
}

/** All that a dialog needs of the window it belongs to. */
export interface BaseWindow {
  focus(): void;
  isDestroyed(): boolean;
}

export interface BrowserWindow extends BaseWindow, Emitting<WindowEvents> {
  readonly webContents: WebContents;
  loadURL(url: string): Promise<void>;
  show(): void;
  restore(): void;
  close(): void;
  isFocused(): boolean;
  isMinimized(): boolean;
  isFullScreen(): boolean;
  getTitle(): string;
  setBackgroundColor(color: string): void;
}

export interface BrowserWindowClass {
  new (options?: BrowserWindowConstructorOptions): BrowserWindow;
  getFocusedWindow(): BrowserWindow | null;
  getAllWindows(): BrowserWindow[];
}

export interface WebFrameMain {
  readonly url: string;
}

export interface NavigationEvent extends CancellableEvent {
  readonly url: string;
  readonly isMainFrame: boolean;
}

export interface ContentsEvents {
  'will-navigate': [event: NavigationEvent, url: string];
  'will-redirect': [event: NavigationEvent, url: string];
  'did-finish-load': [];
  'render-process-gone': [event: object, details: { reason: string }];
}

export interface WebContents extends Emitting<ContentsEvents> {
  readonly mainFrame: WebFrameMain;
  send(channel: string, ...values: unknown[]): void;
  getURL(): string;
  isDestroyed(): boolean;
  isLoadingMainFrame(): boolean;
  setWindowOpenHandler(handler: (details: { url: string }) => { action: 'deny' }): void;
}

export interface IpcMainInvokeEvent {
  readonly sender: WebContents;
  readonly senderFrame: WebFrameMain | null;
}

export interface IpcMain {
  handle(
    channel: string,
    // oxlint-disable-next-line typescript/no-explicit-any -- as Electron types it
    listener: (event: IpcMainInvokeEvent, ...values: any[]) => unknown,
  ): void;
}

/** What the bridge script gets by `require('electron')`. */
export interface ContextBridge {
  exposeInMainWorld(name: string, api: object): void;
}

/** Nothing that the bridge script could use. */
export type IpcRendererEvent = object;

export interface IpcRenderer {
  invoke(channel: string, ...values: unknown[]): Promise<any>; // oxlint-disable-line typescript/no-explicit-any -- as Electron types it
  on(channel: string, listener: RendererListener): unknown;
  removeListener(channel: string, listener: RendererListener): unknown;
}

// oxlint-disable-next-line typescript/no-explicit-any -- as Electron types it
export type RendererListener = (event: IpcRendererEvent, ...values: any[]) => void;

export interface Dialog {
  showErrorBox(title: string, content: string): void;
  showOpenDialog(options: OpenDialogOptions): Promise<OpenDialogAnswer>;
  showOpenDialog(window: BaseWindow, options: OpenDialogOptions): Promise<OpenDialogAnswer>;
}

export interface OpenDialogOptions {
  title?: string;
  message?: string;
  properties?: ('openDirectory' | 'createDirectory')[];
}

interface OpenDialogAnswer {
  canceled: boolean;
  filePaths: string[];
}

export interface MenuItemConstructorOptions {
  id?: string;
  label?: string;
  type?: 'normal' | 'separator' | 'submenu';
  role?: MenuRole;
  accelerator?: string;
  submenu?: MenuItemConstructorOptions[];
  click?: () => void;
}

type MenuRole = 'appMenu' | 'fileMenu' | 'editMenu' | 'viewMenu' | 'windowMenu' | 'close' | 'quit';

export interface Menu {
  readonly items: readonly MenuItem[];
}

export interface MenuItem {
  readonly id: string;
  readonly label: string;
}

export interface MenuClass {
  buildFromTemplate(template: MenuItemConstructorOptions[]): Menu;
  setApplicationMenu(menu: Menu | null): void;
  getApplicationMenu(): Menu | null;
}

export interface NativeTheme extends Emitting<{ updated: [] }> {
  themeSource: 'system' | 'light' | 'dark';
  readonly shouldUseDarkColors: boolean;
}

export interface NotificationEvents {
  click: [];
  close: [];
  failed: [];
}

export interface Notification extends Emitting<NotificationEvents> {
  show(): void;
}

export interface NotificationClass {
  new (options?: { title?: string; body?: string }): Notification;
  isSupported(): boolean;
}

export interface SafeStorage {
  isEncryptionAvailable(): boolean;
  encryptString(text: string): Buffer;
  decryptString(encrypted: Buffer): string;
  getSelectedStorageBackend(): string;
}

export interface Session {
  resolveProxy(url: string): Promise<string>;
  clearCache(): Promise<void>;
  setPermissionRequestHandler(
    handler:
      | ((
          contents: WebContents,
          permission: string,
          answer: (granted: boolean) => void,
          details: object,
        ) => void)
      | null,
  ): void;
  setPermissionCheckHandler(
    handler:
      | ((
          contents: WebContents | null,
          permission: string,
          origin: string,
          details: { mediaType?: 'video' | 'audio' | 'unknown' },
        ) => boolean)
      | null,
  ): void;
}

export interface Shell {
  openExternal(url: string): Promise<void>;
}

export interface Net {
  fetch(
    input: string | Request,
    /** Files can only be passed on to a page, past the application's own handler. */
    init?: RequestInit & { bypassCustomProtocolHandlers?: boolean },
  ): Promise<Response>;
}

export interface Protocol {
  handle(scheme: string, handler: (request: Request) => Response | Promise<Response>): void;
}

export interface WorkerEvents {
  message: [message: unknown];
  exit: [code: number];
}

export interface UtilityProcess extends Emitting<WorkerEvents> {
  readonly pid: number | undefined;
  postMessage(message: unknown): void;
  kill(): boolean;
}

export interface UtilityProcessClass {
  fork(
    modulePath: string,
    args?: string[],
    options?: { env?: NodeJS.ProcessEnv; serviceName?: string },
  ): UtilityProcess;
}

declare global {
  namespace NodeJS {
    interface Process {
      /** The runtime was started with the application's folder or script. */
      readonly defaultApp: boolean;
    }
  }
}
