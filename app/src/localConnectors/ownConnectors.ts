// The one rule for whose a lent folder is: it works for a connector that the signed-in account
// lists, under a session that the application itself obtained. What a page says counts for neither.
import { API_PREFIX } from '@tovrane/shared/rest/routes';
import { z } from '@tovrane/shared/zod';
import { isSameSession, type StoredSession } from '../credentials/storedSession';
import { guardedFetch, type Fetch } from '../signIn/guardedFetch';

export interface AccountSession extends StoredSession {
  /** False when a page has brought it. */
  isOwn: boolean;
}

const ListSchema = z.object({ connectors: z.array(z.object({ id: z.string() })) });

export function createOwnConnectors(givenFetch: Fetch) {
  const fetch = guardedFetch(givenFetch);
  /** What the orchestrator answered last. */
  let last: { account: AccountSession; ids: ReadonlySet<string> } | undefined;

  /** Those that folders may work for now, by their ids. Raises while there is no answer. */
  async function list(account: AccountSession): Promise<ReadonlySet<string>> {
    const { address, token, isOwn } = account;
    if (!token || !isOwn) return new Set();
    const response = await fetch(`${address}${API_PREFIX}/connectors`, {
      headers: { authorization: `Bearer ${token}` },
      credentials: 'omit',
    });
    // A session that has ended is nobody's.
    if (response.status === 401 || response.status === 403) last = undefined;
    const { connectors } = ListSchema.parse(await response.json());
    const ids = new Set(connectors.map(({ id }) => id));
    last = { account, ids };
    return ids;
  }

  return {
    list,

    /** Without an answer, the last one counts. Raises when that doesn't tell. */
    async isOwn(account: AccountSession, connectorId: string): Promise<boolean> {
      const ids = await list(account).catch(() =>
        last && isSameSession(last.account, account) && last.ids.has(connectorId)
          ? last.ids
          : // A new one can't be in it yet, and would be lost with one answer.
            list(account),
      );
      return ids.has(connectorId);
    },
  };
}
