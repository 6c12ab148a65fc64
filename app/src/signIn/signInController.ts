// Signing in and out. Who is signed in is never remembered: the orchestrator is
// asked each time, and only the session token is kept.
import { AUTH_BASE_PATH } from '@tovrane/shared/auth';
import type { SignedInUser, SignInStatus } from '@tovrane/shared/bridge';
import type { Edition } from '@tovrane/shared/enums';
import { z } from '@tovrane/shared/zod';
import { isSameSession, storedSession, type StoredSession } from '../credentials/storedSession';
import type { TokenStore } from '../credentials/tokenStore';
import {
  AUTH_COMPLETE_CHANNEL,
  AUTH_SIGN_OUT_CHANNEL,
  AUTH_START_CHANNEL,
  AUTH_STATUS_CHANNEL,
} from '../ipc/channels';
import { guardedIpc, type ChannelOptions } from '../ipc/guardedIpc';
import { codeOfCallback, isDesktopAuthCallback } from './authCallback';
import type { AuthExchange, AuthSession } from './authExchange';
import { SignedInUserSchema } from './signedInUser';
import { guardedFetch, type Fetch } from './guardedFetch';

interface SignInOptions {
  edition: Edition;
  store: TokenStore;
  exchange: AuthExchange;
  /** Learns every outcome that all windows must know of. */
  onChanged?: (status: SignInStatus) => void;
  /** False once the stored session is over for sure: it was ended elsewhere. */
  onSessionKnown?: (isKnown: boolean) => void;
  fetch?: Fetch;
}

export interface SignInController {
  start(): Promise<SignInStatus>;
  complete(code: unknown): Promise<SignInStatus>;
  /** Null for a link that isn't a sign-in callback of this edition. */
  handleCallback(url: unknown): Promise<SignInStatus | null>;
  signOut(): Promise<SignInStatus>;
  status(): Promise<SignInStatus>;
}

/** A token that the orchestrator doesn't know is answered with nobody. */
const CurrentSessionSchema = z.object({ user: SignedInUserSchema });
type SessionAnswer = SignedInUser | 'nobody' | 'refused' | 'no answer';

/** Until an orchestrator that knew nobody is asked again. */
const DOUBT_MS = 5000;

const UNCONFIGURED: SignInStatus = { status: 'unconfigured' };
const SIGNED_OUT: SignInStatus = { status: 'signed-out' };
const NETWORK: SignInStatus = { status: 'error', code: 'NETWORK' };
const REFUSED: SignInStatus = { status: 'error', code: 'REFUSED' };
const STORAGE: SignInStatus = { status: 'error', code: 'STORAGE' };

export function createSignInController({
  edition,
  store,
  exchange,
  onChanged,
  onSessionKnown,
  fetch: givenFetch = globalThis.fetch,
}: SignInOptions): SignInController {
  const fetch = guardedFetch(givenFetch);

  const stored = () => storedSession(store);

  function announce(status: SignInStatus): SignInStatus {
    onChanged?.(status);
    return status;
  }

  async function exchangeCode(code: string): Promise<SignInStatus> {
    // Read now, not remembered from the start: the token must lie beside the
    // address of the server that issued it.
    const { address } = stored();
    if (!address) return announce(UNCONFIGURED);
    let session: AuthSession;
    try {
      session = await exchange.authenticate(address, code);
    } catch {
      return announce(REFUSED);
    }
    const written = store.set({ orchestratorBaseUrl: address, orchestratorToken: session.token });
    if (written.status !== 'saved') return announce(STORAGE);
    return announce({ status: 'signed-in', user: session.user });
  }

  async function whoseIs({ address, token }: StoredSession): Promise<SessionAnswer> {
    try {
      const response = await fetch(`${address}${AUTH_BASE_PATH}/get-session`, {
        headers: { authorization: `Bearer ${token}` },
        credentials: 'omit',
      });
      if (response.status === 401 || response.status === 403) return 'refused';
      if (!response.ok) return 'no answer';
      return CurrentSessionSchema.safeParse(await response.json()).data?.user ?? 'nobody';
    } catch {
      return 'no answer';
    }
  }

  /** The one that was last refused, or known to nobody. */
  let doubted: StoredSession | undefined;

  function tellIfKnown(session: StoredSession, isKnown: boolean): void {
    // Who has signed in while the answer was under way goes on.
    if (!isSameSession(session, stored())) return;
    const wasDoubted = doubted !== undefined;
    doubted = isKnown ? undefined : session;
    // At the end of a doubt, what runs goes on, and what was stopped starts again.
    if (wasDoubted || !isKnown) onSessionKnown?.(isKnown);
  }

  /** An orchestrator that is just starting may know nobody for a moment. */
  async function makeSure(session: StoredSession): Promise<void> {
    if (doubted && isSameSession(doubted, session)) return;
    doubted = session;
    let answer: SessionAnswer = 'no answer';
    while (answer === 'no answer') {
      await new Promise((resolve) => setTimeout(resolve, DOUBT_MS).unref());
      if (doubted !== session || !isSameSession(session, stored())) return;
      answer = await whoseIs(session);
    }
    tellIfKnown(session, typeof answer === 'object');
  }

  /** The address stays, so that the next sign-in needs none. */
  function forgetToken(address: string): boolean {
    const keepAddress = () => store.set({ orchestratorBaseUrl: address }).status === 'saved';
    if (keepAddress()) return true;
    // On a full disk the old file has to go first, with the token in it.
    if (store.set({}).status !== 'cleared') return false;
    keepAddress();
    return true;
  }

  return {
    async start() {
      const { address } = stored();
      if (!address) return UNCONFIGURED;
      try {
        await exchange.requestAuth(address);
        return { status: 'opened' };
      } catch {
        return NETWORK;
      }
    },

    async complete(code) {
      const trimmed = typeof code === 'string' ? code.trim() : '';
      return trimmed ? exchangeCode(trimmed) : REFUSED;
    },

    async handleCallback(url) {
      return isDesktopAuthCallback(url, edition) ? exchangeCode(codeOfCallback(url)) : null;
    },

    async signOut() {
      const { address, token } = stored();
      if (address && token) {
        try {
          await fetch(`${address}${AUTH_BASE_PATH}/sign-out`, {
            method: 'POST',
            headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
            credentials: 'omit',
            body: '{}',
          });
        } catch {
          // A server out of reach must not keep the person signed in here.
        }
      }
      return announce(!address || forgetToken(address) ? SIGNED_OUT : STORAGE);
    },

    async status() {
      const session = stored();
      if (!session.address) return UNCONFIGURED;
      if (!session.token) return SIGNED_OUT;
      const answer = await whoseIs(session);
      if (answer === 'no answer') return NETWORK;
      if (answer === 'nobody') void makeSure(session);
      else tellIfKnown(session, answer !== 'refused');
      return typeof answer === 'object' ? { status: 'signed-in', user: answer } : SIGNED_OUT;
    },
  };
}

interface AuthIpcOptions extends ChannelOptions {
  controller: SignInController;
}

export function registerAuthIpc({ controller, ...channels }: AuthIpcOptions): void {
  const register = guardedIpc(channels);
  register(AUTH_STATUS_CHANNEL, () => controller.status());
  register(AUTH_SIGN_OUT_CHANNEL, () => controller.signOut());
  register(AUTH_COMPLETE_CHANNEL, (code) => controller.complete(code));
  register(AUTH_START_CHANNEL, () => controller.start());
}
