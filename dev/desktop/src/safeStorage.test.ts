/*
 * Checks that an encrypted text comes back, that its form and key file are as expected, and that a
 * changed text is refused. The environment points to a temporary folder for all tests, which share
 * the key made there.
 */
import { mkdtempSync, readdirSync, rmSync, statSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { safeStorage } from './safeStorage';

let folder: string;
beforeAll(() => {
  folder = mkdtempSync(path.join(os.tmpdir(), 'tovrane-keys-'));
  vi.stubEnv('XDG_CONFIG_HOME', folder);
  vi.stubEnv('APPDATA', folder);
  vi.stubEnv('HOME', folder);
});
afterAll(() => {
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true });
});

it('gives a text back, never twice in the same form, under a key for its owner alone', () => {
  const encrypted = safeStorage.encryptString('a session, ünd more');
  expect(safeStorage.decryptString(encrypted)).toBe('a session, ünd more');
  expect(safeStorage.encryptString('a session, ünd more')).not.toEqual(encrypted);

  const files = readdirSync(folder, { recursive: true, withFileTypes: true });
  // One file after three calls shows that the key is made once and then reused.
  const [key, ...others] = files.filter((entry) => entry.isFile());
  expect(others).toEqual([]);
  expect(statSync(path.join(key!.parentPath, key!.name)).mode & 0o777).toBe(0o600);
});

it('refuses a text that was changed', () => {
  const encrypted = safeStorage.encryptString('a session');
  // The last byte belongs to the encrypted text, behind IV and tag; flipping one bit is sure to
  // change it.
  encrypted[encrypted.length - 1]! ^= 1;
  expect(() => safeStorage.decryptString(encrypted)).toThrow('authenticate');
});
