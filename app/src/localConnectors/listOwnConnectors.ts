// The one rule for whose a lent folder is: it works for a connector that the signed-in account
// lists, under a session that the application itself obtained. What a page says counts for neither.
import { API_PREFIX } from '@tovrane/shared/rest/routes';
import { z } from '@tovrane/shared/zod';
import type { StoredSession } from '../credentials/storedSession';
import type { Fetch } from '../signIn/guardedFetch';

export interface AccountSession extends StoredSession {
  /** False when a page has brought it. */
  isOwn: boolean;
}

const ListSchema = z.object({ connectors: z.array(z.object({ id: z.string() })) });

/** The connectors that folders may work for now, by their ids. Raises while nobody can tell. */
export async function listOwnConnectors(
  { address, token, isOwn }: AccountSession,
  fetch: Fetch,
): Promise<ReadonlySet<string>> {
  if (!token || !isOwn) return new Set();
  const response = await fetch(`${address}${API_PREFIX}/connectors`, {
    headers: { authorization: `Bearer ${token}` },
    credentials: 'omit',
  });
  // A session that has ended is nobody's.
  if (response.status === 401 || response.status === 403) return new Set();
  const { connectors } = ListSchema.parse(await response.json());
  return new Set(connectors.map(({ id }) => id));
}
