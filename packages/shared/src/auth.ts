// Who calls the orchestrator, and where people sign in to it.
import type { Edition } from './enums';
import { CuidSchema } from './primitives';
import { API_PREFIX } from './rest/routes';
import { z } from './zod';

export const AUTH_BASE_PATH = `${API_PREFIX}/auth`;

/** The signed-in caller as the orchestrator sees it. */
export const PrincipalSchema = z.object({
  userId: CuidSchema,
  scopes: z.array(z.string()).min(1),
});
export type Principal = z.infer<typeof PrincipalSchema>;

// Signing in through the browser. The desktop client and the orchestrator's
// sign-in page must agree on all three.

/** Names the desktop client to the orchestrator. */
export const DESKTOP_AUTH_CLIENT_ID = 'tovrane-desktop';
export const DESKTOP_AUTH_CALLBACK_PATH = '/auth/callback';

/** The scheme of the links that bring the browser back, without a colon. */
export function desktopAuthScheme(edition: Edition): string {
  return edition === 'cloud' ? 'tovrane' : 'tovrane-selfhosted';
}
