// The links with which the browser returns to the application.
import path from 'node:path';
import { app } from 'electron';

/** Makes this application the one that the operating system opens the scheme's links with. */
export function registerSignInProtocol(scheme: string, onLink: (url: string) => void): void {
  if (!claimScheme(scheme)) {
    console.warn(
      `[tovrane] the OS did not register ${scheme}:// to this app — ` +
        'browser sign-in will need the code pasted into Settings.',
    );
  } else if (process.defaultApp && process.platform === 'darwin' && !hasOwnRuntime()) {
    console.warn(
      `[tovrane] ${scheme}:// now opens the development runtime that every checkout shares. ` +
        '`npm start` runs the app in a runtime of its own, and the browser returns to it.',
    );
  }
  app.on('open-url', (event, url) => {
    event.preventDefault();
    onLink(url);
  });
}

function claimScheme(scheme: string): boolean {
  if (!process.defaultApp) return app.setAsDefaultProtocolClient(scheme);
  // In development the system must start the runtime with this very application,
  // and on its profile: only there does the new launch find the running one.
  return app.setAsDefaultProtocolClient(scheme, process.execPath, [
    app.getAppPath(),
    `--user-data-dir=${app.getPath('userData')}`,
  ]);
}

function hasOwnRuntime(): boolean {
  return path.basename(path.resolve(process.execPath, '../../..')) === 'Tovrane Dev.app';
}
