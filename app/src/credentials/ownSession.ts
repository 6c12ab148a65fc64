// Pages write credentials, and a small hole in one would let a stranger write a session of theirs.
// So each session that the application itself has obtained is noted, and any other is foreign.
import { createHash } from 'node:crypto';
import path from 'node:path';
import type { StorageFailure } from '@tovrane/shared/bridge';
import { CredentialBagSchema } from './credentialBag';
import { createEncryptedFile, type FileSystem, type StringEncryption } from './encryptedFile';
import { storedSession, type StoredSession } from './storedSession';
import type { TokenStore } from './tokenStore';

interface OwnSessionOptions {
  /** Holds what is on the disk. */
  store: TokenStore;
  safeStorage: StringEncryption;
  userDataPath: string;
  fileSystem?: FileSystem;
}

type Noted = { status: 'ok' | 'damaged' | 'saved'; text?: string } | StorageFailure;

interface OwnSession {
  /** The store as the application itself gets it: what it writes is the person's own. */
  store: TokenStore;
  /** The store as pages get it. */
  ofPages: TokenStore;
  /** False for a session that a page has brought, also after a restart. */
  isStored(): boolean;
}

export function createOwnSession({
  store,
  userDataPath,
  ...options
}: OwnSessionOptions): OwnSession {
  const fileNamed = (name: string) =>
    createEncryptedFile({ ...options, filePath: path.join(userDataPath, name) });
  const note = fileNamed('own-session.encrypted');
  /** Earlier versions noted a foreign session instead, and took any other for the person's own. */
  const earlierNote = fileNamed('page-session.encrypted');

  /** The fingerprint of the person's own session. */
  function readNote(): Noted {
    const noted = note.read();
    if (noted.status !== 'ok' || noted.text !== undefined) return noted;
    const foreign = earlierNote.read();
    if ('code' in foreign) return foreign;
    const stored = fingerprintOf(storedSession(store));
    const isForeign = foreign.status === 'ok' && foreign.text === stored;
    const text = isForeign ? 'none' : stored;
    const written = note.write(text);
    return 'code' in written ? written : { status: 'ok', text };
  }

  /** Writes a session only after its note: each write may be the last before the disk is full. */
  const noting = (takeNote: (session: StoredSession) => Noted): TokenStore => ({
    get: () => store.get(),
    set(value) {
      const { orchestratorBaseUrl: address = '', orchestratorToken: token } =
        CredentialBagSchema.safeParse(value).data ?? {};
      const noted = token ? takeNote({ address, token }) : undefined;
      return noted && 'code' in noted ? noted : store.set(value);
    },
  });

  return {
    store: noting((session) => note.write(fingerprintOf(session))),
    ofPages: noting(readNote),
    isStored() {
      const session = storedSession(store);
      const noted = session.token ? readNote() : undefined;
      return noted?.status === 'ok' && noted.text === fingerprintOf(session);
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
