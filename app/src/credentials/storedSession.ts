import type { TokenStore } from './tokenStore';
import { withoutTrailingSlashes } from './withoutTrailingSlashes';

/** Either is empty when it isn't known. Only with a token is somebody signed in. */
export interface StoredSession {
  address: string;
  token: string;
}

export const isSameSession = (one: StoredSession, other: StoredSession): boolean =>
  one.address === other.address && one.token === other.token;

export function storedSession(store: TokenStore): StoredSession {
  const result = store.get();
  const bag = result.status === 'configured' ? result.credentials : {};
  return {
    address: withoutTrailingSlashes(bag.orchestratorBaseUrl ?? ''),
    token: bag.orchestratorToken ?? '',
  };
}
