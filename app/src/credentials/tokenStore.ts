// The orchestrator's address and the session token, as one encrypted file.
import path from 'node:path';
import type { CredentialBag, TokenReadResult, TokenWriteResult } from '@tovrane/shared/bridge';
import { TOKEN_GET_CHANNEL, TOKEN_SET_CHANNEL } from '../ipc/channels';
import { guardedIpc, type ChannelOptions } from '../ipc/guardedIpc';
import { CredentialBagSchema } from './credentialBag';
import {
  createEncryptedFile,
  STORAGE_ERROR,
  type FileSystem,
  type StringEncryption,
} from './encryptedFile';

export interface TokenStore {
  get(): TokenReadResult;
  /** Replaces the whole bag. The value may be anything that a page sent. */
  set(value: unknown): TokenWriteResult;
}

interface TokenStoreOptions {
  safeStorage: StringEncryption;
  userDataPath: string;
  fileSystem?: FileSystem;
}

export function tokenStoreFilePath(userDataPath: string): string {
  return path.join(userDataPath, 'token.encrypted');
}

export function createTokenStore({ userDataPath, ...options }: TokenStoreOptions): TokenStore {
  const file = createEncryptedFile({ ...options, filePath: tokenStoreFilePath(userDataPath) });
  return {
    get() {
      const stored = file.read();
      if (stored.status === 'damaged') return STORAGE_ERROR;
      if (stored.status !== 'ok') return stored;
      if (stored.text === undefined) return { status: 'missing' };
      const credentials = CredentialBagSchema.safeParse(parseJson(stored.text)).data;
      if (!credentials) return STORAGE_ERROR;
      return isEmpty(credentials) ? { status: 'missing' } : { status: 'configured', credentials };
    },
    set(value) {
      const credentials = CredentialBagSchema.safeParse(value).data;
      if (!credentials) return { status: 'invalid', code: 'INVALID_CREDENTIALS' };
      if (!isEmpty(credentials)) return file.write(JSON.stringify(credentials));
      const removal = file.remove();
      return removal.status === 'removed' ? { status: 'cleared' } : removal;
    },
  };
}

const isEmpty = (bag: CredentialBag): boolean =>
  Object.values(bag).every((value) => value === undefined);

function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

interface TokenIpcOptions extends ChannelOptions {
  store: TokenStore;
}

export function registerTokenIpc({ store, ...channels }: TokenIpcOptions): void {
  const register = guardedIpc(channels);
  register(TOKEN_GET_CHANNEL, () => store.get());
  register(TOKEN_SET_CHANNEL, (value) => store.set(value));
}
