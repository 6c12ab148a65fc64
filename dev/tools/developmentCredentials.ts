// Loaded before the application when a tool starts it: the profile then knows the
// orchestrator, and the person can be signed in without a browser.
import { createOwnSession } from '@tovrane/app/credentials/ownSession';
import { createTokenStore } from '@tovrane/app/credentials/tokenStore';
import type { CredentialBag } from '@tovrane/shared/bridge';
import { app, safeStorage } from 'electron';

const given = process.env['TOVRANE_CREDENTIALS'];
const greeting = process.env['TOVRANE_GREETING'];
delete process.env['TOVRANE_CREDENTIALS'];
delete process.env['TOVRANE_GREETING'];

// A second launch only brings the first one to the front, and must not change whose crew it shows.
const mayRun = app.requestSingleInstanceLock();
if (greeting && !mayRun) {
  console.log('Tovrane is open already');
  process.exit();
}
app.whenReady().then(begin).catch(console.error);

function begin(): void {
  if (given && mayRun) keep(JSON.parse(given));
  if (greeting) console.log(greeting);
}

function keep(credentials: CredentialBag): void {
  const files = { safeStorage, userDataPath: app.getPath('userData') };
  const { store } = createOwnSession({ ...files, store: createTokenStore(files) });
  const stored = store.get();
  const isKnown =
    stored.status === 'configured' &&
    stored.credentials.orchestratorBaseUrl === credentials.orchestratorBaseUrl;
  // Whoever signed in at this server before stays signed in.
  if (isKnown && !credentials.orchestratorToken) return;
  const { status } = store.set(credentials);
  if (status !== 'saved') console.warn(`[tovrane] the credentials were not kept: ${status}`);
}
