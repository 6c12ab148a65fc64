/*
 * Checks that a session counts as the person's own only if the application obtained it, whatever
 * pages write, an earlier version noted or a full disk cuts short. Each test has a real temporary
 * folder with fake encryption. Calling start again on that folder plays a restart, so the answer
 * has to come from the files and not from memory. openStore goes round the noting, to plant a
 * session or to read what is really stored.
 */
import { createHash } from 'node:crypto';
import fs, { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { createFakeEncryption } from './fakeEncryption';
import { createOwnSession } from './ownSession';
import { createTokenStore } from './tokenStore';

const HOME = { orchestratorBaseUrl: 'https://home.example', orchestratorToken: 'own' };
const FOREIGN = { orchestratorBaseUrl: 'https://foreign.example', orchestratorToken: 'foreign' };

/** The application's folder, with a start of the application on it. */
function openFolder() {
  const userDataPath = mkdtempSync(path.join(tmpdir(), 'tovrane-own-'));
  onTestFinished(() => rmSync(userDataPath, { recursive: true }));
  const safeStorage = createFakeEncryption();
  const openStore = (fileSystem = fs) =>
    createTokenStore({ safeStorage, userDataPath, fileSystem });
  return {
    openStore,
    start: (fileSystem = fs) =>
      createOwnSession({ store: openStore(fileSystem), safeStorage, userDataPath, fileSystem }),
    keepEarlierNote: (text: string) =>
      writeFileSync(path.join(userDataPath, 'page-session.encrypted'), text),
    // The note is written as text, which works because the mark and the flipped hex digits all
    // stay below 0x80, one byte for each character.
    encrypted: (text: string) => safeStorage.encryptString(text).toString('latin1'),
  };
}

test('a session that a page has brought is not the person’s own, and stays so', () => {
  const { start } = openFolder();
  const session = start();
  session.store.set(HOME);

  // Another path of the same server is still the same session, while another token, no token or
  // another server is not. HOME counts again after each of these, because what a page writes
  // leaves the note alone.
  const steps: [Record<string, string>, boolean][] = [
    [HOME, true],
    [{ ...HOME, orchestratorBaseUrl: 'https://home.example/crew/' }, true],
    [{ ...HOME, orchestratorToken: 'foreign' }, false],
    [HOME, true],
    [{ orchestratorBaseUrl: 'https://home.example' }, false],
    [HOME, true],
    [{ ...HOME, orchestratorBaseUrl: 'https://foreign.example' }, false],
  ];
  for (const [bag, isOwn] of steps) {
    expect(session.ofPages.set(bag)).toEqual({ status: 'saved' });
    expect([bag, session.isStored(), start().isStored()]).toEqual([bag, isOwn, isOwn]);
  }

  // The application's own store notes what it writes, so even FOREIGN becomes the person's own.
  // The older session object sees this because it reads the note again.
  start().store.set(FOREIGN);
  expect(session.isStored()).toBe(true);
});

test.each([
  ['nothing', undefined, true],
  ['another session as foreign', fingerprint(FOREIGN), true],
  ['this session as foreign', fingerprint(HOME), false],
  ['what can be read no longer', null, true],
])(
  'where an earlier version has noted %s, who was signed in stays so: %s, %s',
  (_, text, isOwn) => {
    const { start, openStore, keepEarlierNote, encrypted } = openFolder();
    // Stored without a note of its own, as an earlier version left it. The first isStored turns
    // the earlier note into the new kind.
    openStore().set(HOME);
    if (text !== undefined) keepEarlierNote(text === null ? 'damaged' : encrypted(text));
    expect(start().isStored()).toBe(isOwn);
    expect(start().ofPages.set(FOREIGN)).toEqual({ status: 'saved' });
    expect(start().isStored()).toBe(false);
  },
);

test.each([0, 1, 2, 3, 4])(
  'after %i writes the disk is full, and no foreign session passes for the person’s own',
  (writes) => {
    const { start, openStore } = openFolder();
    openStore().set(HOME);
    let left = writes;
    const renameSync: typeof fs.renameSync = (from, to) => {
      // A rename is the last step of an encrypted write, so failing here leaves the old file in
      // place. With 2 writes, two renames pass and all later ones fail.
      if (left-- <= 0) throw new Error('The disk is full');
      fs.renameSync(from, to);
    };
    const session = start({ ...fs, renameSync });
    for (const token of ['one', 'two', 'own', 'three']) {
      session.ofPages.set({ ...HOME, orchestratorToken: token });
      // The result of set is ignored, since it may fail. With 0 writes the note for 'one' fails,
      // the session is refused, and 'own' is still stored.
      const stored = openStore().get();
      const isOwn = 'credentials' in stored && stored.credentials.orchestratorToken === 'own';
      expect([token, start().isStored()]).toEqual([token, isOwn]);
    }
  },
);

/**
 * Matches the application's fingerprint only for an address that is a bare origin, as both
 * constants have.
 */
function fingerprint({ orchestratorBaseUrl, orchestratorToken }: typeof HOME): string {
  const text = JSON.stringify([orchestratorBaseUrl, orchestratorToken]);
  return createHash('sha256').update(text).digest('hex');
}
