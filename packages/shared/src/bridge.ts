// What crosses between a page and the main process. Types only: the sandboxed
// bridge script is built from here and must stay free of the schemas.
import type { LocalConnectorHarnessId, LocalConnectorReportMode } from './connectors';
import type { Edition } from './enums';
import type { Locale } from './locale';

/** The one object that a page receives of the main process, as `window.tovrane`. */
export interface TovraneBridge {
  app: AppBridge;
  update: UpdateBridge;
  token: TokenBridge;
  menu: MenuBridge;
  shell: ShellBridge;
  auth: AuthBridge;
  localConnector: LocalConnectorBridge;
}

export type Unsubscribe = () => void;

/** What any channel may answer in place of its own result. */
export interface ChannelFailure {
  status: 'error';
  code: 'UNAUTHORIZED' | 'IPC_ERROR';
}

/** What the encrypted files answer when they can't be read or written. */
export type StorageFailure =
  | { status: 'unavailable'; code: 'ENCRYPTION_UNAVAILABLE' }
  | { status: 'error'; code: 'STORAGE_ERROR' };

// The application

export interface AppBridge {
  info(): Promise<AppInfo>;
  /** Tells the menu which language the window shows. */
  setLocale(locale: Locale): Promise<boolean>;
  /** Lets the native parts follow the page's choice. */
  setTheme(mode: AppearanceMode): Promise<boolean>;
}

export type AppInfo = { status: 'ok'; edition: Edition; version: string } | ChannelFailure;

export type AppearanceMode = 'system' | 'light' | 'dark';

// Updates

export interface UpdateBridge {
  state(): Promise<UpdateState | ChannelFailure>;
  install(): Promise<UpdateInstallAnswer | ChannelFailure>;
  onChanged(listener: (state: UpdateState) => void): Unsubscribe;
}

export type UpdateState =
  | { status: 'idle' }
  /** This build can't install it: `install` opens the download page. */
  | { status: 'available'; version: string }
  | { status: 'downloading'; version: string; percent: number }
  | { status: 'ready'; version: string };

export interface UpdateInstallAnswer {
  status: 'restarting' | 'opened' | 'nothing';
}

// Credentials

export interface TokenBridge {
  get(): Promise<TokenReadResult | ChannelFailure>;
  /** Replaces the whole bag. */
  set(credentials: CredentialBag): Promise<TokenWriteResult | ChannelFailure>;
}

/** Nothing is sent to the orchestrator unless both are there. */
export interface CredentialBag {
  orchestratorBaseUrl?: string;
  orchestratorToken?: string;
}

export type TokenReadResult =
  | { status: 'configured'; credentials: CredentialBag }
  | { status: 'missing' }
  | StorageFailure;

export type TokenWriteResult =
  | { status: 'saved' }
  | { status: 'cleared' }
  | { status: 'invalid'; code: 'INVALID_CREDENTIALS' }
  | StorageFailure;

// The menu's commands and links

export interface MenuBridge {
  onNewBot(listener: () => void): Unsubscribe;
}

export interface ShellBridge {
  openExternal(url: string): Promise<OpenExternalAnswer>;
}

export interface OpenExternalAnswer {
  status: 'opened' | 'refused' | 'failed';
}

// Sign-in

export interface AuthBridge {
  status(): Promise<SignInStatus>;
  /** Answers when the browser has opened; who signed in arrives through `onChanged`. */
  start(): Promise<SignInStatus>;
  /** Takes the code that the person copied from the browser. */
  complete(code: string): Promise<SignInStatus>;
  signOut(): Promise<SignInStatus>;
  onChanged(listener: (status: SignInStatus) => void): Unsubscribe;
}

export type SignInStatus =
  /** No orchestrator address is known. */
  | { status: 'unconfigured' }
  | { status: 'signed-out' }
  | { status: 'signed-in'; user: SignedInUser }
  | { status: 'opened' }
  | { status: 'error'; code: SignInErrorCode };

export type SignInErrorCode = 'NETWORK' | 'REFUSED' | 'STORAGE' | ChannelFailure['code'];

export interface SignedInUser {
  id: string;
  email: string;
  name: string;
  /** An https address. */
  image?: string;
}

// Local connectors

export interface LocalConnectorBridge {
  /** With `refresh`, the person's login shell is asked again for its search path. */
  detectHarnesses(refresh?: boolean): Promise<DetectHarnessesAnswer | ChannelFailure>;
  pickFolder(): Promise<FolderPickResult | ChannelFailure>;
  list(): Promise<LocalConnectorListAnswer | ChannelFailure>;
  pair(request: LocalConnectorPairRequest): Promise<LocalConnectorAnswer | ChannelFailure>;
  start(connectorId: string): Promise<LocalConnectorAnswer | ChannelFailure>;
  pause(connectorId: string): Promise<LocalConnectorAnswer | ChannelFailure>;
  update(request: LocalConnectorUpdateRequest): Promise<LocalConnectorAnswer | ChannelFailure>;
  unpair(connectorId: string): Promise<LocalConnectorUnpairAnswer | ChannelFailure>;
  currentPrompt(): Promise<LocalConnectorPrompt | null>;
  /** False when another window answered first or the question was withdrawn. */
  respondPrompt(response: LocalConnectorPromptResponse): Promise<boolean>;
  onStateChanged(listener: (connectors: LocalConnectorView[]) => void): Unsubscribe;
  onPrompt(listener: (prompt: LocalConnectorPrompt | null) => void): Unsubscribe;
}

/** A coding agent that this computer may have. */
export interface DetectedHarness {
  id: Exclude<LocalConnectorHarnessId, 'custom'>;
  label: string;
  command: string;
  available: boolean;
  resolvedPath: string | null;
  installCommand: string;
  installHint: string;
}

export interface DetectHarnessesAnswer {
  status: 'ok';
  harnesses: DetectedHarness[];
}

export type FolderPickResult =
  | { status: 'cancelled' }
  | { status: 'selected'; directory: string; name: string };

export type LocalConnectorState =
  | 'starting'
  | 'online'
  | 'busy'
  | 'reconnecting'
  | 'error'
  | 'paused';

export interface LocalConnectorView {
  connectorId: string;
  name: string;
  directory: string;
  serverUrl: string;
  reportMode: LocalConnectorReportMode;
  confirmInApp: boolean;
  autoStart: boolean;
  state: LocalConnectorState;
  harnesses: LocalConnectorHarnessId[];
  error?: string;
}

export interface LocalConnectorPairRequest {
  connectorId: string;
  name: string;
  directory: string;
  serverUrl: string;
  token: string;
  reportMode: LocalConnectorReportMode;
  confirmInApp: boolean;
}

/** What is left out stays as it was stored. */
export interface LocalConnectorUpdateRequest {
  connectorId: string;
  reportMode?: LocalConnectorReportMode;
  confirmInApp?: boolean;
  token?: string;
}

export type LocalConnectorListAnswer =
  | { status: 'ok'; connectors: LocalConnectorView[] }
  | StorageFailure;

export interface LocalConnectorError {
  status: 'error';
  code:
    | 'INVALID_INPUT'
    | 'INVALID_DIRECTORY'
    | 'NOT_FOUND'
    | 'ENCRYPTION_UNAVAILABLE'
    | 'STORAGE_ERROR';
}

export type LocalConnectorAnswer =
  | {
      status: 'ok';
      connector: LocalConnectorView;
      /** The stored list was damaged, and lies under this name now. */
      setAside?: string;
    }
  | LocalConnectorError;

export type LocalConnectorUnpairAnswer = { status: 'ok' } | LocalConnectorError;

/** A question that a running connector puts to the person. */
export type LocalConnectorPrompt = ConfirmTaskPrompt | RequestPermissionPrompt;

export interface ConfirmTaskPrompt {
  kind: 'confirm_task';
  requestId: string;
  connectorId: string;
  connectorName: string;
  botName: string;
  workspaceName: string;
  /** Within the paired folder; "." for that folder itself. */
  relativeCwd: string;
  harness: LocalConnectorHarnessId;
  reportMode: LocalConnectorReportMode;
  prompt: string;
  verifyCommand?: string;
}

export interface RequestPermissionPrompt extends Partial<ActionDetails> {
  kind: 'request_permission';
  requestId: string;
  connectorId: string;
  connectorName: string;
  title: string;
  toolKind: string;
  /** The paths that the action touches, as the orchestrator may know them. */
  locations: string[];
  options: PermissionOption[];
}

/** All that a coding agent has said of what it wants to do. It stays on this computer. */
export interface ActionDetails {
  /** The title is its beginning. */
  action: string;
  /** What it touches, besides what it changes. */
  files: ActionFile[];
  changes: FileChange[];
  /** What it is given, as far as the rest doesn't tell it. */
  input: Record<string, unknown>;
}

export interface ActionFile {
  /** Within the folder of the task, or else absolute. */
  path: string;
  isOutside: boolean;
}

export interface FileChange extends ActionFile {
  /** Empty for a new file. */
  oldText: string;
  newText: string;
}

export interface PermissionOption {
  optionId: string;
  name: string;
  /** The name, when it is longer than that. */
  wholeName?: string;
  kind: 'allow_once' | 'allow_always' | 'reject_once' | 'reject_always';
}

export type LocalConnectorPromptResponse =
  | { kind: 'confirm_task'; requestId: string; approved: boolean }
  | { kind: 'request_permission'; requestId: string; outcome: 'selected'; optionId: string }
  | { kind: 'request_permission'; requestId: string; outcome: 'cancelled' };
