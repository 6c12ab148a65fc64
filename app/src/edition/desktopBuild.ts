// What this build is: read once, before anything is started.
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { app } from 'electron';
import { isRendererUrl, rendererEntryUrl } from '../ipc/rendererLocation';
import { readDesktopEdition, type DesktopEdition } from './edition';

/** The address of a live development server for the page. */
const PAGE_URL_VARIABLE = 'TOVRANE_PAGE_URL';

export interface DesktopBuild {
  packaged: boolean;
  /** The package description; an unpackaged build has none. */
  packageJson: unknown;
  edition: DesktopEdition;
  /** The built page with all its files. */
  pageFolder: string;
  rendererEntry: string;
  isRendererDocument: (url: unknown) => boolean;
}

/** Throws when the build carries no valid edition. */
export function readDesktopBuild(): DesktopBuild {
  const packaged = app.isPackaged;
  const startUrl = process.env[PAGE_URL_VARIABLE];
  const pageFolder = path.join(import.meta.dirname, '../page');
  const rendererEntry = rendererEntryUrl({
    packaged,
    startUrl,
    indexPath: path.join(pageFolder, 'index.html'),
  });
  if (packaged && startUrl) {
    console.warn(`[tovrane] ${PAGE_URL_VARIABLE} is ignored by a packaged build.`);
  } else if (!packaged && !startUrl) {
    console.log(
      '[tovrane] showing the built page; `npx vite page` serves one that shows each change (page/README.md)',
    );
  }
  const packageJson: unknown = packaged
    ? JSON.parse(readFileSync(path.join(app.getAppPath(), 'package.json'), 'utf8'))
    : undefined;
  return {
    packaged,
    packageJson,
    edition: readDesktopEdition({ packaged, packageJson, env: process.env }),
    pageFolder,
    rendererEntry,
    isRendererDocument: (url) => isRendererUrl(url, rendererEntry),
  };
}
