import fs, {
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { createFakeEncryption } from './fakeEncryption';
import { createTokenStore, tokenStoreFilePath } from './tokenStore';

const safeStorage = createFakeEncryption();

let folder: string;
beforeEach(() => {
  safeStorage.state.available = true;
  folder = path.join(mkdtempSync(path.join(tmpdir(), 'tovrane-token-')), 'profile');
});
afterEach(() => rmSync(path.dirname(folder), { recursive: true }));

const openStore = (fileSystem = fs) =>
  createTokenStore({ safeStorage, userDataPath: folder, fileSystem });
const bag = { orchestratorBaseUrl: 'https://crew.example/path/', orchestratorToken: ' secret ' };

describe('stored credentials', () => {
  it('come back as they were written, and lie on the disk encrypted and for the owner alone', () => {
    expect(openStore().get()).toEqual({ status: 'missing' });
    expect(openStore().set(bag)).toEqual({ status: 'saved' });
    expect(openStore().get()).toEqual({ status: 'configured', credentials: bag });

    const file = tokenStoreFilePath(folder);
    expect(readdirSync(folder)).toEqual([path.basename(file)]);
    expect(readFileSync(file, 'latin1')).not.toContain('secret');
    expect(statSync(file).mode & 0o777).toBe(0o600);
    expect(statSync(folder).mode & 0o777).toBe(0o700);
  });

  it('are replaced whole, and an empty bag removes the file', () => {
    const store = openStore();
    store.set(bag);
    store.set({ orchestratorBaseUrl: 'http://localhost:3000' });
    expect(store.get()).toEqual({
      status: 'configured',
      credentials: { orchestratorBaseUrl: 'http://localhost:3000' },
    });
    expect(store.set({ orchestratorToken: undefined })).toEqual({ status: 'cleared' });
    expect(readdirSync(folder)).toEqual([]);
    expect(store.set({})).toEqual({ status: 'cleared' });
  });

  it.each([
    null,
    [],
    'token',
    { orchestratorToken: '  ' },
    { orchestratorToken: null },
    { orchestratorBaseUrl: '' },
    { orchestratorBaseUrl: ' https://crew.example' },
    { orchestratorBaseUrl: 'ftp://crew.example' },
    { orchestratorBaseUrl: 'https://name:word@crew.example' },
    { ...bag, admin: true },
  ])('are refused as invalid even without encryption: %j', (value) => {
    openStore().set(bag);
    safeStorage.state.available = false;
    expect(openStore().set(value)).toEqual({ status: 'invalid', code: 'INVALID_CREDENTIALS' });
    safeStorage.state.available = true;
    expect(openStore().get()).toMatchObject({ credentials: bag });
  });

  it.each([
    ['encryption', { available: false }],
    ['a keyring', { backend: 'basic_text' }],
  ])('are neither read, written nor removed without %s', (_missing, state) => {
    openStore().set(bag);
    const usual = { ...safeStorage.state };
    Object.assign(safeStorage.state, state);
    const unavailable = { status: 'unavailable', code: 'ENCRYPTION_UNAVAILABLE' };
    expect(openStore().get()).toEqual(unavailable);
    expect(openStore().set({ orchestratorToken: 'other' })).toEqual(unavailable);
    expect(openStore().set({})).toEqual(unavailable);
    Object.assign(safeStorage.state, usual);
    expect(openStore().get()).toMatchObject({ credentials: bag });
  });

  it.each(['not JSON', '{"orchestratorToken":"t","extra":1}', '[]'])(
    'read as an error when the file holds %s, until the next write',
    (text) => {
      openStore().set(bag);
      writeFileSync(tokenStoreFilePath(folder), safeStorage.encryptString(text));
      expect(openStore().get()).toEqual({ status: 'error', code: 'STORAGE_ERROR' });
      expect(openStore().set(bag)).toEqual({ status: 'saved' });
    },
  );

  it('survive a write that fails half-way, which leaves nothing behind', () => {
    openStore().set(bag);
    const renameSync = () => {
      throw new Error('disk full');
    };
    const failing = openStore({ ...fs, renameSync });
    expect(failing.set({ orchestratorToken: 'new' })).toEqual({
      status: 'error',
      code: 'STORAGE_ERROR',
    });
    expect(openStore().get()).toMatchObject({ credentials: bag });
    expect(readdirSync(folder)).toHaveLength(1);
  });

  it('leave no copy behind that a write began and never finished', () => {
    openStore().set(bag);
    const cutOff = `${tokenStoreFilePath(folder)}.0f8fad5b-d9cb-469f-a165-70867728950e.tmp`;
    writeFileSync(cutOff, 'encrypted');
    expect(openStore().get()).toMatchObject({ credentials: bag });
    expect(readdirSync(folder)).toHaveLength(1);
  });
});
