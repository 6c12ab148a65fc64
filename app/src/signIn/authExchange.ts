// The application's end of signing in through the browser: a fresh PKCE
// challenge for the sign-in page, and the exchange of the code that comes back.
import { createHash, randomBytes } from 'node:crypto';
import { AUTH_BASE_PATH, DESKTOP_AUTH_CLIENT_ID } from '@tovrane/shared/auth';
import { z } from '@tovrane/shared/zod';
import { withoutTrailingSlashes } from '../credentials/withoutTrailingSlashes';
import { SignedInUserSchema } from './signedInUser';
import { guardedFetch, type Fetch } from './guardedFetch';

export interface AuthExchange {
  /** Resolves when the system browser was sent to the sign-in page. */
  requestAuth(address: string): Promise<void>;
  /** Raises on every refusal. */
  authenticate(address: string, code: string): Promise<AuthSession>;
}

/** What the browser's code says once it is decoded. */
const SignInCodeSchema = z.object({ identifier: z.string(), state: z.string() });

const AuthSessionSchema = z.object({ token: z.string().min(1), user: SignedInUserSchema });
export type AuthSession = z.infer<typeof AuthSessionSchema>;

interface AuthExchangeOptions {
  openExternal: (url: string) => Promise<void>;
  fetch: Fetch;
}

function signInPageUrl(baseUrl: string): string {
  return `${withoutTrailingSlashes(baseUrl)}${AUTH_BASE_PATH}/electron/sign-in`;
}

export function createAuthExchange(options: AuthExchangeOptions): AuthExchange {
  const fetch = guardedFetch(options.fetch);
  /** By the state that comes back in the code. Never written anywhere. */
  const begun = new Map<string, { address: string; verifier: string }>();

  return {
    async requestAuth(address) {
      const state = randomBytes(16).toString('hex');
      const verifier = randomBytes(32).toString('base64url');
      const page = new URL(signInPageUrl(address));
      page.searchParams.set('client_id', DESKTOP_AUTH_CLIENT_ID);
      page.searchParams.set(
        'code_challenge',
        createHash('sha256').update(verifier).digest('base64url'),
      );
      page.searchParams.set('state', state);
      begun.set(state, { address, verifier });
      await options.openExternal(page.href);
    },

    async authenticate(address, code) {
      const { identifier, state } = SignInCodeSchema.parse(
        JSON.parse(Buffer.from(code, 'base64url').toString()),
      );
      const signIn = begun.get(state);
      if (!signIn) throw new Error('This code was not asked for by the running application.');
      // Code and verifier together open a session at the server that they were made for.
      if (signIn.address !== address) throw new Error('This code is for another server.');

      const response = await fetch(`${address}${AUTH_BASE_PATH}/electron/token`, {
        method: 'POST',
        // No origin: the platform would hold the answer to the rules for web pages.
        headers: { 'content-type': 'application/json' },
        credentials: 'omit',
        body: JSON.stringify({ token: identifier, state, code_verifier: signIn.verifier }),
      });
      // Only an answer spends it: after a lost connection the same code can be pasted.
      begun.delete(state);
      if (!response.ok) throw new Error(`The exchange was refused with ${response.status}.`);
      return AuthSessionSchema.parse(await response.json());
    },
  };
}
