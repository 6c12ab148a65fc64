// String encryption under a key that this computer makes for the person, kept
// away from the data it protects.
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto';
import { mkdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import type { SafeStorage } from './api';
import { applicationDataFolder } from './applicationDataFolder';
import { createFileOnce } from './createFileOnce';

/**
 * An encrypted text is the IV, the tag and then the ciphertext, which is as long as the text in
 * UTF-8: 'a session' takes 12 + 16 + 9 = 37 bytes.
 */
const CIPHER = 'aes-256-gcm';
const IV_LENGTH = 12;
const TAG_LENGTH = 16;

export const safeStorage: SafeStorage = {
  isEncryptionAvailable: () => process.env['TOVRANE_DESKTOP_ENCRYPTION'] !== 'unavailable',
  getSelectedStorageBackend: () => 'unknown',

  encryptString(text) {
    // GCM loses its protection when an IV repeats under the same key, so each text gets a new one.
    const iv = randomBytes(IV_LENGTH);
    const cipher = createCipheriv(CIPHER, personsKey(), iv);
    const encrypted = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
    // The tag can be read only after final().
    return Buffer.concat([iv, cipher.getAuthTag(), encrypted]);
  },

  decryptString(encrypted) {
    const textStart = IV_LENGTH + TAG_LENGTH;
    const decipher = createDecipheriv(CIPHER, personsKey(), encrypted.subarray(0, IV_LENGTH), {
      authTagLength: TAG_LENGTH,
    });
    decipher.setAuthTag(encrypted.subarray(IV_LENGTH, textStart));
    // final() throws if the tag doesn't match, so a changed text is never returned.
    return (
      decipher.update(encrypted.subarray(textStart), undefined, 'utf8') + decipher.final('utf8')
    );
  },
};

function personsKey(): Buffer {
  const folder = path.join(applicationDataFolder(), 'tovrane-desktop-host');
  const file = path.join(folder, 'encryption.key');
  try {
    return readFileSync(file);
  } catch (error) {
    // Only a missing file leads to a new key; replacing one that can't be read would lose every
    // earlier text.
    if ((error as NodeJS.ErrnoException).code !== 'ENOENT') throw error;
  }
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  // Two instances that start together must end up with one key.
  createFileOnce(file, randomBytes(32));
  // Read back, because the key that stayed may be another instance's.
  return readFileSync(file);
}
