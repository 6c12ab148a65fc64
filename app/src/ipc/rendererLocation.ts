// Which document is the app's own page, and which requests come from it.
import { pathToFileURL } from 'node:url';
import type { BrowserWindow, IpcMainInvokeEvent } from 'electron';

interface RendererEntryOptions {
  packaged: boolean;
  /** A live development server, which a packaged build never takes. */
  startUrl?: string | undefined;
  indexPath: string;
}

/** The one address that the app's windows load. */
export function rendererEntryUrl({ packaged, startUrl, indexPath }: RendererEntryOptions): string {
  return !packaged && startUrl ? startUrl : pathToFileURL(indexPath).href;
}

/** The page routes inside its one document, so a file's query and fragment don't count. */
export function isRendererUrl(candidate: unknown, entry: string): boolean {
  if (typeof candidate !== 'string' || !URL.canParse(candidate) || !URL.canParse(entry)) {
    return false;
  }
  const shown = new URL(candidate);
  const own = new URL(entry);
  switch (own.protocol) {
    case 'file:':
      return shown.protocol === 'file:' && shown.host === '' && shown.pathname === own.pathname;
    case 'http:':
    case 'https:':
      return shown.origin === own.origin;
    default:
      return false;
  }
}

/**
 * A window keeps its bridge wherever it navigates, and so do frames inside it:
 * the window alone proves nothing about who asks.
 */
export function isTrustedRendererSender(
  event: IpcMainInvokeEvent,
  windows: readonly (BrowserWindow | null | undefined)[],
  isRendererDocument: (url: unknown) => boolean,
): boolean {
  try {
    const { sender, senderFrame } = event;
    if (!senderFrame || !isRendererDocument(senderFrame.url)) return false;
    return windows.some(
      (window) =>
        window &&
        !window.isDestroyed() &&
        window.webContents === sender &&
        window.webContents.mainFrame === senderFrame,
    );
  } catch {
    return false;
  }
}
