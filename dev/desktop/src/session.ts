// What all pages share: the cache, and what they are permitted. Chromium keeps those answers,
// so the application is asked before a page loads.
import type { Session as SessionType, WebContents } from './api';
import type { PageContents } from './pageContents';

type CheckHandler = NonNullable<Parameters<SessionType['setPermissionCheckHandler']>[0]>;

/** Electron's names, and Chromium's for the same. */
const PERMISSIONS = [
  { name: 'media', details: { mediaType: 'audio' }, granted: 'audioCapture' },
  { name: 'media', details: { mediaType: 'video' }, granted: 'videoCapture' },
  { name: 'clipboard-read', details: {}, granted: 'clipboardReadWrite' },
  { name: 'clipboard-sanitized-write', details: {}, granted: 'clipboardSanitizedWrite' },
  { name: 'geolocation', details: {}, granted: 'geolocation' },
  { name: 'notifications', details: {}, granted: 'notifications' },
  { name: 'midi', details: {}, granted: 'midi' },
] as const;

/** All of them share one profile. */
const pages = new Set<PageContents>();

/** As the platform would, unless the application decides. */
let mayHold: CheckHandler = () => true;

export const session: { defaultSession: SessionType } = {
  defaultSession: {
    resolveProxy: async () => 'DIRECT',
    async clearCache() {
      const open = [...pages].find((contents) => !contents.isDestroyed());
      await open?.session?.send('Network.clearBrowserCache');
    },
    /** Every request is answered by what the check said before. */
    setPermissionRequestHandler() {},
    setPermissionCheckHandler(handler) {
      mayHold = handler ?? (() => true);
    },
  },
};

export async function grantPermissions(contents: PageContents): Promise<void> {
  pages.add(contents);
  const origin = new URL(contents.getURL()).origin;
  const permissions = PERMISSIONS.filter(({ name, details }) =>
    mayHold(contents satisfies WebContents, name, origin, details),
  ).map(({ granted }) => granted);
  // Grants these, and refuses all others without asking the person.
  await contents.session?.send('Browser.grantPermissions', { permissions });
}
