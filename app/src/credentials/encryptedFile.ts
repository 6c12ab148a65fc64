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
>;

export type FileSystem = Pick<
  typeof fs,
  'existsSync' | 'mkdirSync' | 'readFileSync' | 'writeFileSync' | 'renameSync' | 'rmSync'
>;

interface EncryptedFileOptions {
  safeStorage: StringEncryption;
  filePath: string;
  fileSystem?: FileSystem;
}

interface EncryptedFile {
  /** No text when there is no file. */
  read(): { status: 'ok'; text?: string } | StorageFailure;
  /** Replaces the file in one step. */
  write(text: string): { status: 'saved' } | StorageFailure;
  remove(): { status: 'removed' } | StorageFailure;
}

const STORAGE_ERROR: StorageFailure = { status: 'error', code: 'STORAGE_ERROR' };
const UNAVAILABLE: StorageFailure = { status: 'unavailable', code: 'ENCRYPTION_UNAVAILABLE' };

export function createEncryptedFile({
  safeStorage,
  filePath,
  fileSystem = fs,
}: EncryptedFileOptions): EncryptedFile {
  function whenAvailable<Result>(work: () => Result): Result | StorageFailure {
    try {
      return safeStorage.isEncryptionAvailable() ? work() : UNAVAILABLE;
    } catch {
      return STORAGE_ERROR;
    }
  }

  function replaceFile(text: string): void {
    const temporary = `${filePath}.${randomUUID()}.tmp`;
    try {
      const encrypted = safeStorage.encryptString(text);
      fileSystem.mkdirSync(path.dirname(filePath), { recursive: true, mode: 0o700 });
      fileSystem.writeFileSync(temporary, encrypted, { flag: 'w', mode: 0o600 });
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

  return {
    read: () =>
      whenAvailable(() =>
        fileSystem.existsSync(filePath)
          ? { status: 'ok', text: safeStorage.decryptString(fileSystem.readFileSync(filePath)) }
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
  };
}
