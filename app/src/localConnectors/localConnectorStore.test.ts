import { existsSync, mkdtempSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import { createFakeEncryption } from '../credentials/fakeEncryption';
import {
  createLocalConnectorStore,
  localConnectorStorePath,
  type LocalConnectorEntry,
} from './localConnectorStore';

let folder: string;
let encryption: ReturnType<typeof createFakeEncryption>;
beforeEach(() => {
  folder = mkdtempSync(path.join(tmpdir(), 'tovrane-connectors-'));
  encryption = createFakeEncryption();
});
afterEach(() => rmSync(folder, { recursive: true }));

const openStore = () =>
  createLocalConnectorStore({ safeStorage: encryption, userDataPath: folder });
const encrypted = (content: unknown) => encryption.encryptString(JSON.stringify(content));
const readFile = () => readFileSync(localConnectorStorePath(folder));
const STORAGE_ERROR = { status: 'error', code: 'STORAGE_ERROR' };

const entry = (connectorId: string, changes?: Partial<LocalConnectorEntry>) => ({
  connectorId,
  name: 'Laptop',
  directory: '/home/ada/shop',
  serverUrl: 'https://crew.example/path',
  token: 'tovr_con_0123456789abcde',
  reportMode: 'summary' as const,
  confirmInApp: true,
  autoStart: true,
  ...changes,
});

describe('paired connectors', () => {
  it('are kept encrypted for their owner alone, the last changed one last', () => {
    for (const id of ['first', 'second', 'third']) openStore().upsert(entry(id));
    openStore().upsert(entry('first', { autoStart: false }));
    expect(openStore().list()).toEqual({
      status: 'ok',
      connectors: [entry('second'), entry('third'), entry('first', { autoStart: false })],
    });
    expect(readFile().toString('latin1')).not.toContain('tovr_con_');
    expect(statSync(localConnectorStorePath(folder)).mode & 0o777).toBe(0o600);
  });

  it('leave no file behind when the last one is removed', () => {
    openStore().upsert(entry('only'));
    expect(openStore().remove('unknown')).toEqual({ status: 'saved' });
    expect(openStore().list()).toMatchObject({ connectors: [{ connectorId: 'only' }] });
    expect(openStore().remove('only')).toEqual({ status: 'saved' });
    expect(existsSync(localConnectorStorePath(folder))).toBe(false);
    expect(openStore().list()).toEqual({ status: 'ok', connectors: [] });
  });

  it.each([
    ['a token that is too short', entry('bad', { token: 'tovr_con_0123456789abcd' })],
    ['another secret', entry('bad', { token: 'ghp_0123456789abcdefghijklmnop' })],
    ['an address with a blank', entry('bad', { serverUrl: 'https://crew.example ' })],
    ['a blank name', entry('bad', { name: ' ' })],
  ])('are refused with %s', (_what, bad) => {
    openStore().upsert(entry('good'));
    const before = readFile();
    expect(openStore().upsert(bad)).toEqual(STORAGE_ERROR);
    expect(readFile()).toEqual(before);
  });

  it.each([
    ['one bad entry', () => encrypted([entry('good'), entry('bad', { name: ' ' })]), ['good']],
    ['another record', () => encrypted({}), []],
    ['another computer’s bytes', () => Buffer.from('foreign'), []],
  ])('can be lent again after a file with %s, which is set aside', (_what, content, kept) => {
    const damaged = content();
    writeFileSync(localConnectorStorePath(folder), damaged);
    expect(openStore().list()).toEqual(STORAGE_ERROR);
    expect(openStore().remove('good')).toEqual(STORAGE_ERROR);
    expect(readFile()).toEqual(damaged);

    expect(openStore().upsert(entry('new'))).toEqual({
      status: 'saved',
      setAside: 'local-connectors.encrypted.damaged',
    });
    expect(openStore().list()).toMatchObject({
      connectors: [...kept, 'new'].map((connectorId) => ({ connectorId })),
    });

    expect(readFileSync(`${localConnectorStorePath(folder)}.damaged`)).toEqual(damaged);
    expect(openStore().upsert(entry('next'))).toEqual({ status: 'saved' });
  });

  it('stay where they are while the system can’t decrypt them', () => {
    openStore().upsert(entry('good'));
    const { decryptString } = encryption;
    encryption.decryptString = () => {
      throw new Error('The keyring is locked');
    };
    expect(openStore().upsert(entry('new'))).toEqual(STORAGE_ERROR);
    encryption.decryptString = decryptString;
    expect(openStore().list()).toMatchObject({ connectors: [{ connectorId: 'good' }] });
  });

  it('are neither read nor written without encryption', () => {
    encryption.state.available = false;
    const unavailable = { status: 'unavailable', code: 'ENCRYPTION_UNAVAILABLE' };
    expect(openStore().list()).toEqual(unavailable);
    expect(openStore().upsert(entry('new'))).toEqual(unavailable);
    expect(existsSync(localConnectorStorePath(folder))).toBe(false);
  });
});
