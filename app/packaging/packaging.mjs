// How electron-builder packages `dist` into an application. Both editions
// hold the same files and differ in their names and in the settings block that
// the main process reads at start.
import { readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const readJson = (file) => JSON.parse(readFileSync(new URL(file, import.meta.url), 'utf8'));
const { feed, website, contact } = readJson('releases.json');

/**
 * @param {{ edition: string, orchestratorUrl?: string, macSigned: boolean }} settings
 * @param {{ productName: string, executableName: string, scheme: string }} names
 */
export function packaging(settings, { productName, executableName, scheme }) {
  // The main process gives Windows the same one, by `applicationId`.
  const appId = `com.tovrane.${settings.edition}`;
  return {
    appId,
    productName,
    executableName,
    icon: fileURLToPath(new URL('../../page/src/start/appMark.svg', import.meta.url)),
    directories: { app: 'dist', output: 'dist-packages' },
    files: ['package.json', 'app/**/*', 'connector/**/*', 'page/**/*', '!**/*.map'],
    extraResources: [{ from: 'dist/notices.txt', to: 'notices.txt' }],
    extraMetadata: {
      // The application names its data folder after these.
      name: executableName,
      productName,
      tovrane: settings,
      // By this name Linux finds the installed application when the browser returns to it.
      desktopName: `${appId}.desktop`,
      homepage: website,
      author: { name: 'Tovrane', email: contact },
    },
    electronVersion: readJson('../package.json').devDependencies.electron,
    // What is built has its packages in it.
    beforeBuild: () => false,
    protocols: [{ name: `${productName} sign-in`, schemes: [scheme] }],
    publish: [{ provider: 'generic', url: `${feed}/${settings.edition}` }],
    // Any program of this computer could otherwise run as the application, and
    // be given what the system's keychain keeps for it.
    electronFuses: {
      runAsNode: false,
      enableNodeOptionsEnvironmentVariable: false,
      enableNodeCliInspectArguments: false,
      onlyLoadAppFromAsar: true,
      enableEmbeddedAsarIntegrityValidation: true,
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
    // An AppImage installs nothing that the browser could return to, and often runs without
    // the sandbox.
    linux: { target: 'deb', category: 'Office', syncDesktopName: true },
  };
}
