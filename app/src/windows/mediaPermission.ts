// What a page may be given of the computer. Left alone, the platform would
// grant everything that a page asks for, the camera included.
import type { Session, WebContents } from 'electron';

export interface PermissionQuestion {
  permission: string;
  /** "audio" and "video", for capture devices. */
  mediaTypes: readonly string[];
  /** The app's own page asks. */
  trusted: boolean;
}

/** Copy buttons, and the full-screen control of a video. */
const RENDERER_PERMISSIONS: readonly string[] = ['clipboard-sanitized-write', 'fullscreen'];

function permitMedia({ permission, mediaTypes, trusted }: PermissionQuestion): boolean {
  if (!trusted) return false;
  if (permission !== 'media') return RENDERER_PERMISSIONS.includes(permission);
  return mediaTypes.length > 0 && mediaTypes.every((type) => type === 'audio');
}

interface MediaPermissionOptions {
  session: Pick<Session, 'setPermissionRequestHandler' | 'setPermissionCheckHandler'>;
  isRendererContents: (contents: WebContents) => boolean;
}

export function registerMediaPermissions({
  session,
  isRendererContents,
}: MediaPermissionOptions): void {
  session.setPermissionRequestHandler((contents, permission, answer, details) => {
    const types = 'mediaTypes' in details ? details.mediaTypes : undefined;
    const mediaTypes = Array.isArray(types) ? types.filter((type) => typeof type === 'string') : [];
    answer(permitMedia({ permission, mediaTypes, trusted: isRendererContents(contents) }));
  });
  session.setPermissionCheckHandler((contents, permission, _origin, { mediaType }) =>
    permitMedia({
      permission,
      mediaTypes: mediaType ? [mediaType] : [],
      trusted: contents !== null && isRendererContents(contents),
    }),
  );
}
