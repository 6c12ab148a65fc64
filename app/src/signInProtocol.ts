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
        'Start the app with `npm start`, and the browser returns to this process.',
    );
  }
  app.on('open-url', (event, url) => {
    event.preventDefault();
    onLink(url);
  });
}

function claimScheme(scheme: string): boolean {
  if (!process.defaultApp) return app.setAsDefaultProtocolClient(scheme);
  // In development the system must start the runtime with this very script.
  const script = process.argv[1];
  return (
    script !== undefined &&
    app.setAsDefaultProtocolClient(scheme, process.execPath, [path.resolve(script)])
  );
}

function hasOwnRuntime(): boolean {
  return path.basename(path.resolve(process.execPath, '../../..')) === 'Tovrane Dev.app';
}
