// For tests: string encryption that can be switched off.
const flip = (bytes: Uint8Array) => Buffer.from(bytes.map((byte) => byte ^ 0x5a));

export function createTestEncryption() {
  const state = { available: true };
  return {
    state,
    isEncryptionAvailable: () => state.available,
    encryptString: (text: string) => flip(Buffer.from(text)),
    decryptString: (bytes: Buffer) => flip(bytes).toString(),
  };
}
