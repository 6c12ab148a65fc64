// The only code that touches the self-update client. The client is large, so it
// is loaded by the first check and not while the application starts.
import type { AppUpdater } from 'electron-updater';
import type { UpdaterPort } from './updateController';
import type { UpdaterEvent } from './updateState';

export function realUpdater(log: (line: string) => void): UpdaterPort {
  const listeners: [UpdaterEvent, (value: unknown) => void][] = [];
  let client: AppUpdater | undefined;

  async function load(): Promise<AppUpdater> {
    const { autoUpdater } = (await import('electron-updater')).default;
    autoUpdater.logger = { info: log, warn: log, error: log, debug: () => {} };
    autoUpdater.autoDownload = port.autoDownload;
    autoUpdater.autoInstallOnAppQuit = port.autoInstallOnAppQuit;
    for (const [event, listener] of listeners) autoUpdater.on(event, listener);
    return autoUpdater;
  }

  const port: UpdaterPort = {
    autoDownload: false,
    autoInstallOnAppQuit: false,
    on(event, listener) {
      listeners.push([event, listener]);
    },
    async checkForUpdates() {
      client ??= await load();
      const result = await client.checkForUpdates();
      // A failed download also arrives as an "error" event; here it would end
      // the process as a rejection that nobody handles.
      result?.downloadPromise?.catch(() => {});
    },
    quitAndInstall(isSilent, isForceRunAfter) {
      client?.quitAndInstall(isSilent, isForceRunAfter);
    },
  };
  return port;
}
