// What pages may do with the stored credentials. They read them and write them, and a small
// hole in one would let a stranger write a session of theirs.
import { createHash } from 'node:crypto';
import path from 'node:path';
import { CredentialBagSchema } from './credentialBag';
import { createEncryptedFile, type FileSystem, type StringEncryption } from './encryptedFile';
import { storedSession, type StoredSession } from './storedSession';
import type { TokenStore } from './tokenStore';

interface PageCredentialsOptions {
  /** Holds what is on the disk. */
  store: TokenStore;
  safeStorage: StringEncryption;
  userDataPath: string;
  fileSystem?: FileSystem;
}

interface PageCredentials {
  /** The store as pages get it. */
  store: TokenStore;
  /** False for a session that a page has brought, also after a restart. */
  isOwnSession(): boolean;
}

export function createPageCredentials({
  store,
  userDataPath,
  ...options
}: PageCredentialsOptions): PageCredentials {
  const file = createEncryptedFile({
    ...options,
    filePath: path.join(userDataPath, 'page-session.encrypted'),
  });
  /** The last one that no page has brought: one may put it back. */
  let own = '';

  function isOwnSession(): boolean {
    const session = storedSession(store);
    const brought = file.read();
    if (!session.token) return false;
    // The session that it told of could be read no longer either, so this is a later one.
    if (brought.status === 'damaged') return true;
    return brought.status === 'ok' && brought.text !== fingerprintOf(session);
  }

  return {
    isOwnSession,
    store: {
      get: () => store.get(),
      set(value) {
        if (isOwnSession()) own = fingerprintOf(storedSession(store));
        const { orchestratorBaseUrl: address = '', orchestratorToken: token } =
          CredentialBagSchema.safeParse(value).data ?? {};
        const fingerprint = token && fingerprintOf({ address, token });
        if (fingerprint && fingerprint !== own) {
          // First of all: a session must not be there without it for a moment.
          const marked = file.write(fingerprint);
          if (marked.status !== 'saved') return marked;
        }
        return store.set(value);
      },
    },
  };
}

/** Another path of the same server is the same session. No token can be read from it. */
function fingerprintOf({ address, token }: StoredSession): string {
  const origin = URL.canParse(address) ? new URL(address).origin : address;
  return createHash('sha256')
    .update(JSON.stringify([origin, token]))
    .digest('hex');
}
