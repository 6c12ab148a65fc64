// Looks for newer releases and installs them, or points to the download page
// where this build can't install any.
import type { UpdateInstallAnswer, UpdateState } from '@tovrane/shared/bridge';
import type { Edition } from '@tovrane/shared/enums';
import releases from '../../packaging/releases.json';
import { UPDATE_GET_CHANNEL, UPDATE_INSTALL_CHANNEL } from '../ipc/channels';
import { guardedIpc, type ChannelOptions } from '../ipc/guardedIpc';
import { nextUpdateState, UPDATER_EVENTS, type UpdaterEvent } from './updateState';

const FIRST_CHECK_DELAY_MS = 10_000;
/**
 * Comes to 14,400,000 ms, counted from the start and not from the end of the previous check.
 */
const CHECK_INTERVAL_MS = 4 * 60 * 60 * 1000;

/** What is needed of the self-update client. */
export interface UpdaterPort {
  autoDownload: boolean;
  autoInstallOnAppQuit: boolean;
  on(event: UpdaterEvent, listener: (value: unknown) => void): void;
  checkForUpdates(): Promise<unknown>;
  quitAndInstall(isSilent: boolean, isForceRunAfter: boolean): void;
}

interface UpdateOptions {
  updater: UpdaterPort;
  canInstall: boolean;
  /** False where it would ask for the administrator's password at every quit. */
  mayInstallAtQuit?: boolean;
  downloadPageUrl: string;
  openExternal: (url: string) => Promise<void>;
  onChanged?: (state: UpdateState) => void;
  log?: (line: string) => void;
  setTimeout?: (run: () => void, delayMs: number) => unknown;
  setInterval?: (run: () => void, delayMs: number) => unknown;
}

interface UpdateController {
  state(): UpdateState;
  check(): Promise<void>;
  start(): void;
  install(): Promise<UpdateInstallAnswer>;
}

export function createUpdateController({
  updater,
  canInstall,
  mayInstallAtQuit = true,
  downloadPageUrl,
  openExternal,
  onChanged,
  log,
  setTimeout = globalThis.setTimeout,
  setInterval = globalThis.setInterval,
}: UpdateOptions): UpdateController {
  let state: UpdateState = { status: 'idle' };
  // True from the start of a check until its promise settles, whether it succeeds or fails.
  let checking = false;

  // Has to happen before the first check: the real updater copies these flags to its client, and
  // attaches the listeners collected so far, once, when that check loads it.
  updater.autoDownload = canInstall;
  updater.autoInstallOnAppQuit = canInstall && mayInstallAtQuit;
  for (const event of UPDATER_EVENTS) {
    updater.on(event, (value) => {
      if (event === 'error') logFailure(value);
      const next = nextUpdateState(state, event, value, canInstall);
      // No next state means that the event changes nothing, so listeners aren't told either. An
      // error is logged above even then.
      if (!next) return;
      state = next;
      onChanged?.(state);
    });
  }

  function logFailure(error: unknown): void {
    log?.(`update check failed: ${error instanceof Error ? error.message : String(error)}`);
  }

  // A call during a running check returns at once without waiting for it. A failure ends in the
  // log and not in a rejection, which lets the timers drop the promise. What was found arrives
  // through the events, not through the result.
  async function check(): Promise<void> {
    if (checking) return;
    checking = true;
    try {
      await updater.checkForUpdates();
    } catch (error) {
      logFailure(error);
    } finally {
      checking = false;
    }
  }

  return {
    state: () => state,
    check,
    // To be called once: the timer handles aren't kept, so a second call would add another pair
    // that nothing here can cancel.
    start() {
      setTimeout(() => void check(), FIRST_CHECK_DELAY_MS);
      setInterval(() => void check(), CHECK_INTERVAL_MS);
    },
    // Acts on the state at the moment of the call. While a download is at 34 percent, for example,
    // the answer is "nothing" and no page opens. If the browser can't be opened, the rejection
    // goes to the caller.
    async install() {
      if (state.status === 'ready') {
        updater.quitAndInstall(true, true);
        return { status: 'restarting' };
      }
      if (state.status !== 'available') return { status: 'nothing' };
      await openExternal(downloadPageUrl);
      return { status: 'opened' };
    },
  };
}

export function downloadPageUrl(edition: Edition, platform: string, arch: string): string {
  return `${releases.downloadPages}/${edition}/${installerName(platform, arch)}`;
}

/**
 * The architecture matters on macOS only, where all but arm64 gets the Intel build. A platform
 * that is neither macOS nor Linux falls through to Windows.
 */
function installerName(platform: string, arch: string): string {
  if (platform === 'darwin') return arch === 'arm64' ? 'mac-arm64' : 'mac-intel';
  return platform === 'linux' ? 'linux' : 'windows';
}

interface UpdateIpcOptions extends ChannelOptions {
  controller: UpdateController;
}

/**
 * Only reading the state and installing are offered over IPC; checks are left to the timers.
 */
export function registerUpdateIpc({ controller, ...channels }: UpdateIpcOptions): void {
  const register = guardedIpc(channels);
  register(UPDATE_GET_CHANNEL, () => controller.state());
  register(UPDATE_INSTALL_CHANNEL, () => controller.install());
}
