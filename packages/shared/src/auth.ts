// Who calls the orchestrator, and where people sign in to it.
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
