// Loaded before the application when a tool starts it: the profile then knows the
// orchestrator, and the person can be signed in without a browser.
import { createTokenStore } from '@tovrane/app/credentials/tokenStore';
import type { CredentialBag } from '@tovrane/shared/bridge';
import { app, safeStorage } from 'electron';

const given = process.env['TOVRANE_CREDENTIALS'];
delete process.env['TOVRANE_CREDENTIALS'];
if (given) {
  app
    .whenReady()
    .then(() => keep(JSON.parse(given)))
    .catch(console.error);
}

function keep(credentials: CredentialBag): void {
  const store = createTokenStore({ safeStorage, userDataPath: app.getPath('userData') });
  const stored = store.get();
  const isKnown =
    stored.status === 'configured' &&
    stored.credentials.orchestratorBaseUrl === credentials.orchestratorBaseUrl;
  // Whoever signed in at this server before stays signed in.
  if (isKnown && !credentials.orchestratorToken) return;
  const { status } = store.set(credentials);
  if (status !== 'saved') console.warn(`[tovrane] the credentials were not kept: ${status}`);
}
