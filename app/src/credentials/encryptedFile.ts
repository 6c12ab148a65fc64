// A text kept on the machine only as the operating system encrypts it. Nothing
// here falls back to plain text, and no failure's own text is returned or logged.
import { randomUUID } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import type { StorageFailure } from '@tovrane/shared/bridge';
import type { SafeStorage } from 'electron';

/** The operating system's string encryption. */
export type StringEncryption = Pick<
  SafeStorage,
  'isEncryptionAvailable' | 'encryptString' | 'decryptString'
> &
  Partial<Pick<SafeStorage, 'getSelectedStorageBackend'>>;

export type FileSystem = Pick<
  typeof fs,
  | 'copyFileSync'
  | 'existsSync'
  | 'mkdirSync'
  | 'readdirSync'
  | 'readFileSync'
  | 'writeFileSync'
  | 'renameSync'
  | 'rmSync'
>;

interface EncryptedFileOptions {
  safeStorage: StringEncryption;
  filePath: string;
  fileSystem?: FileSystem;
}

interface EncryptedFile {
  /** No text when there is no file. A damaged one can never be read again. */
  read(): { status: 'ok'; text?: string } | { status: 'damaged' } | StorageFailure;
  /** Replaces the file in one step. */
  write(text: string): { status: 'saved' } | StorageFailure;
  remove(): { status: 'removed' } | StorageFailure;
  /** Keeps what the file holds now under another name, which it answers. */
  setAside(): { status: 'kept'; name: string } | StorageFailure;
}

/** For the person's own account alone. */
const DIR_MODE = 0o700;
const FILE_MODE = 0o600;

export const STORAGE_ERROR: StorageFailure = { status: 'error', code: 'STORAGE_ERROR' };
const UNAVAILABLE: StorageFailure = { status: 'unavailable', code: 'ENCRYPTION_UNAVAILABLE' };

/** Linux without a keyring would encrypt with a key that is in every copy of Electron. */
const isEncrypting = (safeStorage: StringEncryption): boolean =>
  safeStorage.isEncryptionAvailable() && safeStorage.getSelectedStorageBackend?.() !== 'basic_text';

export function createEncryptedFile({
  safeStorage,
  filePath,
  fileSystem = fs,
}: EncryptedFileOptions): EncryptedFile {
  function whenAvailable<Result>(work: () => Result): Result | StorageFailure {
    try {
      return isEncrypting(safeStorage) ? work() : UNAVAILABLE;
    } catch {
      return STORAGE_ERROR;
    }
  }

  function decrypt(encrypted: Buffer): ReturnType<EncryptedFile['read']> {
    try {
      return { status: 'ok', text: safeStorage.decryptString(encrypted) };
    } catch {
      // Where the system refuses to decrypt anything at the moment, the file may be sound.
      return safeStorage.decryptString(safeStorage.encryptString('sound')) === 'sound'
        ? { status: 'damaged' }
        : STORAGE_ERROR;
    }
  }

  function replaceFile(text: string): void {
    const temporary = `${filePath}.${randomUUID()}.tmp`;
    try {
      const encrypted = safeStorage.encryptString(text);
      fileSystem.mkdirSync(path.dirname(filePath), { recursive: true, mode: DIR_MODE });
      fileSystem.writeFileSync(temporary, encrypted, { flag: 'w', mode: FILE_MODE, flush: true });
      fileSystem.renameSync(temporary, filePath);
    } catch (error) {
      try {
        fileSystem.rmSync(temporary, { force: true });
      } catch {
        // What failed first is what counts.
      }
      throw error;
    }
  }

  /** Left by a write that was cut off before its last step, with credentials inside. */
  function removeTemporaryFiles(): void {
    const { dir, base } = path.parse(filePath);
    try {
      for (const name of fileSystem.readdirSync(dir)) {
        if (name.startsWith(`${base}.`) && name.endsWith('.tmp')) {
          fileSystem.rmSync(path.join(dir, name), { force: true });
        }
      }
    } catch {
      // There is no folder yet, or the next start removes them.
    }
  }

  removeTemporaryFiles();
  return {
    read: () =>
      whenAvailable(() =>
        fileSystem.existsSync(filePath)
          ? decrypt(fileSystem.readFileSync(filePath))
          : { status: 'ok' },
      ),
    write: (text) =>
      whenAvailable(() => {
        replaceFile(text);
        return { status: 'saved' };
      }),
    remove: () =>
      whenAvailable(() => {
        fileSystem.rmSync(filePath, { force: true });
        return { status: 'removed' };
      }),
    setAside: () =>
      whenAvailable(() => {
        const other = `${filePath}.damaged`;
        fileSystem.copyFileSync(filePath, other);
        return { status: 'kept', name: path.basename(other) };
      }),
  };
}
