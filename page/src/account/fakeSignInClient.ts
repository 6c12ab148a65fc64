import type { SignInStatus } from '@tovrane/shared/bridge';
import type { authBridgeClient } from '../bridge/bridgeClients';

export const signedIn: SignInStatus = {
  status: 'signed-in',
  user: { id: 'u1', name: 'Ada', email: 'ada@example.org' },
};
export const signedOut: SignInStatus = { status: 'signed-out' };
export const refused: SignInStatus = { status: 'error', code: 'REFUSED' };

/** A main process that answers from `answers` and tells of changes through `announce`. */
export function fakeSignInClient(status: SignInStatus) {
  const answers = { status, start: { status: 'opened' } as SignInStatus, complete: signedIn };
  let listener: ((status: SignInStatus) => void) | undefined;
  const client: typeof authBridgeClient = {
    status: async () => answers.status,
    start: async () => answers.start,
    complete: async () => answers.complete,
    signOut: async () => signedOut,
    onChanged(heard) {
      listener = heard;
      return () => {};
    },
  };
  return { client, answers, announce: (next: SignInStatus) => listener?.(next) };
}
