import { API_PREFIX } from '@tovrane/shared/rest/routes';
import { z } from '@tovrane/shared/zod';
import type { StoredSession } from '../credentials/storedSession';
import type { Fetch } from '../signIn/guardedFetch';

const ListSchema = z.object({ connectors: z.array(z.object({ id: z.string() })) });

/** The connectors of the signed-in account, by their ids. Raises while nobody can tell. */
export async function listOwnConnectors(
  { address, token }: StoredSession,
  fetch: Fetch,
): Promise<Set<string>> {
  const response = await fetch(`${address}${API_PREFIX}/connectors`, {
    headers: { authorization: `Bearer ${token}` },
    credentials: 'omit',
  });
  // A session that has ended is nobody's.
  if (response.status === 401 || response.status === 403) return new Set();
  const { connectors } = ListSchema.parse(await response.json());
  return new Set(connectors.map(({ id }) => id));
}
