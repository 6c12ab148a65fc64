// The cloud edition's view of the token store: its address is fixed in the
// build, so only the token is ever stored.
import { CredentialBagSchema } from './credentialBag';
import type { TokenStore } from './tokenStore';
import { withoutTrailingSlashes } from './withoutTrailingSlashes';

export function pinOrchestrator(store: TokenStore, orchestratorUrl: string): TokenStore {
  const pinned = withoutTrailingSlashes(orchestratorUrl);
  return {
    get() {
      const result = store.get();
      if (result.status === 'missing') {
        return { status: 'configured', credentials: { orchestratorBaseUrl: pinned } };
      }
      if (result.status !== 'configured') return result;
      const credentials = { ...result.credentials, orchestratorBaseUrl: pinned };
      return { status: 'configured', credentials };
    },
    set(value) {
      const bag = CredentialBagSchema.safeParse(value);
      const { orchestratorBaseUrl: address, ...rest } = bag.data ?? {};
      const isElsewhere = address !== undefined && withoutTrailingSlashes(address) !== pinned;
      if (!bag.success || isElsewhere) return { status: 'invalid', code: 'INVALID_CREDENTIALS' };
      const result = store.set(rest);
      // Reading it back gives exactly the address that was written.
      return address && result.status === 'cleared' ? { status: 'saved' } : result;
    },
  };
}

/**
 * What sign-in sees of a pinned store. A credential file that this machine can
 * no longer decrypt must not stand in the way of the sign-in that replaces it.
 */
export function pinnedSignInStore(pinned: TokenStore, orchestratorUrl: string): TokenStore {
  return {
    get() {
      const result = pinned.get();
      if (result.status !== 'error' && result.status !== 'unavailable') return result;
      return { status: 'configured', credentials: { orchestratorBaseUrl: orchestratorUrl } };
    },
    set: (value) => pinned.set(value),
  };
}
