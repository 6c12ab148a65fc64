// How electron-builder packages `dist` into an application. Both editions
// hold the same files and differ in their names and in the settings block that
// the main process reads at start.
import { readFileSync } from 'node:fs';

const readJson = (file) => JSON.parse(readFileSync(new URL(file, import.meta.url), 'utf8'));

/**
 * @param {{ edition: string, orchestratorUrl?: string, macSigned: boolean }} settings
 * @param {{ appId: string, productName: string, executableName: string, scheme: string }} names
 */
export function packaging(settings, { appId, productName, executableName, scheme }) {
  return {
    appId,
    productName,
    executableName,
    directories: { app: 'dist', output: 'dist-packages' },
    files: ['package.json', 'app/**/*', 'connector/**/*', 'page/**/*', '!**/*.map'],
    // The application names its data folder after these.
    extraMetadata: { name: executableName, productName, tovrane: settings },
    electronVersion: readJson('../package.json').devDependencies.electron,
    npmRebuild: false,
    protocols: [{ name: `${productName} sign-in`, schemes: [scheme] }],
    publish: [
      { provider: 'generic', url: `${readJson('releases.json').feed}/${settings.edition}` },
    ],
    // Any program of this computer could otherwise run as the application, and
    // be given what the system's keychain keeps for it.
    electronFuses: {
      runAsNode: false,
      enableNodeOptionsEnvironmentVariable: false,
      enableNodeCliInspectArguments: false,
      onlyLoadAppFromAsar: true,
    },
    mac: {
      category: 'public.app-category.productivity',
      target: [{ target: 'dmg' }, { target: 'zip' }],
      // Apple's chips start nothing that carries no signature at all.
      ...(!settings.macSigned && { identity: '-' }),
      entitlements: 'app/packaging/entitlements.mac.plist',
      entitlementsInherit: 'app/packaging/entitlements.mac.plist',
      extendInfo: {
        NSMicrophoneUsageDescription:
          'Tovrane listens when you dictate, record a note or call a bot.',
      },
    },
    win: { target: 'nsis' },
    linux: { target: 'AppImage', category: 'Office' },
  };
}
