import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { createFakeEncryption } from './fakeEncryption';
import { createPageCredentials } from './pageCredentials';
import { createTokenStore } from './tokenStore';

test('a session that a page has brought is not the person’s own, and stays so', () => {
  const userDataPath = mkdtempSync(path.join(tmpdir(), 'tovrane-page-'));
  onTestFinished(() => rmSync(userDataPath, { recursive: true }));
  const safeStorage = createFakeEncryption();
  const store = createTokenStore({ safeStorage, userDataPath });
  const start = () => createPageCredentials({ store, safeStorage, userDataPath });
  const home = { orchestratorBaseUrl: 'https://home.example', orchestratorToken: 'own' };
  store.set(home);

  const page = start();
  const steps: [Record<string, string>, boolean][] = [
    [home, true],
    [{ ...home, orchestratorBaseUrl: 'https://home.example/crew/' }, true],
    [{ ...home, orchestratorToken: 'foreign' }, false],
    [{ ...home, orchestratorToken: 'foreign' }, false],
    [home, true],
    [{ orchestratorBaseUrl: 'https://home.example' }, false],
    [home, true],
    [{ ...home, orchestratorBaseUrl: 'https://foreign.example' }, false],
  ];
  for (const [bag, isOwn] of steps) {
    expect(page.store.set(bag)).toEqual({ status: 'saved' });
    expect([bag, page.isOwnSession()]).toEqual([bag, isOwn]);
    expect([bag, start().isOwnSession()]).toEqual([bag, isOwn]);
  }

  store.set({ ...home, orchestratorToken: 'signed in again' });
  expect(start().isOwnSession()).toBe(true);
});
