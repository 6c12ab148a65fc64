import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { createRequire } from 'node:module';
import os from 'node:os';
import path from 'node:path';
import { desktopAuthScheme } from '@tovrane/shared/auth';
import { expect, onTestFinished, test } from 'vitest';
import { launch } from './launch';

const packaging = path.resolve(import.meta.dirname, '../app/packaging');
const isPackagerThere = existsSync(path.join(packaging, 'node_modules'));

// `npm test` does without the packager's many packages, CI never does.
test.skipIf(!isPackagerThere && !process.env['CI'])(
  'the package holds the whole application, and Linux leads the browser back to it',
  async () => {
    const folder = mkdtempSync(path.join(os.tmpdir(), 'tovrane-package-'));
    onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
    const built = process.env['TOVRANE_JOURNEYS_BUILD']!;
    const { resources, desktopEntry } = await pack(folder, built);

    const archive = path.join(resources, 'app.asar');
    const application = path.join(folder, 'application');
    packager('@electron/asar').extractAll(archive, application);
    for (const part of ['app', 'connector', 'page']) {
      expect(filesOf(path.join(application, part))).toEqual(filesOf(path.join(built, part)));
    }
    expect(readFileSync(path.join(resources, 'notices.txt'), 'utf8')).toMatch(
      /^@novnc\/novnc \S+ \(MPL-2\.0\) https:\/\/\S+$/m,
    );

    const { desktopName } = JSON.parse(
      readFileSync(path.join(application, 'package.json'), 'utf8'),
    );
    expect(desktopEntry.installedAs).toBe(`/usr/share/applications/${desktopName}`);
    expect(desktopEntry.text).toContain(`x-scheme-handler/${desktopAuthScheme('selfhosted')};`);

    // What a journey starts an application with stays outside the package.
    for (const part of ['node_modules', 'development']) {
      symlinkSync(path.join(built, part), path.join(application, part));
    }
    const { page } = await launch({ signedIn: true, folder: application });
    await page.getByText('Your crew').waitFor();
  },
);

const packager = createRequire(path.join(packaging, 'package.json'));

/** Makes the Debian package up to the point where only its file is left to write. */
async function pack(folder: string, built: string) {
  symlinkSync(built, path.join(folder, 'dist'));
  const { build, Platform } = packager('electron-builder');
  const { default: config } = await import(path.join(packaging, 'selfhosted.mjs'));
  let desktopEntry = { installedAs: '', text: '' };
  await build({
    projectDir: folder,
    targets: Platform.LINUX.createTarget('deb'),
    config: { ...config, electronDist: standInForElectron(folder) },
    publish: 'never',
    async effectiveOptionComputed([contents, file]: [string[], string]) {
      const [, installedAs = ''] = contents.find((line) => line.startsWith(`${file}=`))!.split('=');
      desktopEntry = { installedAs, text: readFileSync(file, 'utf8') };
      return true;
    },
  });
  return {
    resources: path.join(folder, 'dist-packages/linux-unpacked/resources'),
    desktopEntry,
  };
}

/** Electron's program can't be fetched everywhere. The packager only looks for its switches. */
function standInForElectron(folder: string): string {
  const electron = path.join(folder, 'electron');
  mkdirSync(path.join(electron, 'resources'), { recursive: true });
  const switches = 'dL7pKGdnNz796PbbjQWNKmHXBZaB9tsX\u0001\u000800000000';
  writeFileSync(path.join(electron, 'electron'), switches);
  return electron;
}

const filesOf = (folder: string): string[] =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => !file.endsWith('.map'))
    .toSorted();
