// For tests: string encryption that can be switched off.
const MARK = Buffer.from('encrypted:');
/**
 * Flipping the same bits twice restores the byte: 0x41 becomes 0x1b and then 0x41 again, so one
 * function both encrypts and decrypts.
 */
const flip = (bytes: Uint8Array) => Buffer.from(bytes.map((byte) => byte ^ 0x5a));

export function createFakeEncryption() {
  const state = { available: true, backend: 'gnome_libsecret' as 'gnome_libsecret' | 'basic_text' };
  return {
    state,
    isEncryptionAvailable: () => state.available,
    getSelectedStorageBackend: () => state.backend,
    encryptString: (text: string) => Buffer.concat([MARK, flip(Buffer.from(text))]),
    decryptString(bytes: Buffer) {
      // Bytes without the mark can't be decrypted, which lets tests create a damaged file.
      if (!bytes.subarray(0, MARK.length).equals(MARK)) throw new Error('Not encrypted here');
      return flip(bytes.subarray(MARK.length)).toString();
    },
  };
}
