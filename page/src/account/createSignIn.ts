import type { SignInStatus } from '@tovrane/shared/bridge';
import type { authBridgeClient } from '../bridge/bridgeClients';
import { createStore, type Store } from '../store/store';
import { signInStartErrorText } from './signInTexts';

export interface SignInView {
  /** Null until it is known. */
  status: SignInStatus | null;
  isWaitingForBrowser: boolean;
  /** A code is being exchanged, or the person signs out. */
  isBusy: boolean;
  /** Why the browser didn't open. */
  problem: string | null;
}

export interface SignIn {
  view: Store<SignInView>;
  /** Reads who is signed in and follows it, until the function that it gives is called. */
  open(onChanged?: (status: SignInStatus) => void): () => void;
  read(): Promise<void>;
  /** The same, with nothing known meanwhile. */
  readAnew(): Promise<void>;
  start(): Promise<void>;
  /** For when the person is back from the browser: if nobody signed in, they may start again. */
  lookAgain(): Promise<void>;
  submitCode(code: string): Promise<void>;
  signOut(): Promise<void>;
  /** The person turns to something else: what failed is no longer told. */
  forgetProblem(): void;
}

/** Signing in through the browser or by a code, and out, wherever in a window that is done. */
export function createSignIn(
  client: typeof authBridgeClient,
  known: SignInStatus | null = null,
): SignIn {
  const view = createStore<SignInView>({
    status: known,
    isWaitingForBrowser: false,
    isBusy: false,
    problem: null,
  });
  const change = (changes: Partial<SignInView>) => view.set({ ...view.get(), ...changes });
  const settle = (status: SignInStatus) =>
    change({ status, isWaitingForBrowser: false, isBusy: false });

  const read = async () => settle(await client.status());

  async function request(answer: () => Promise<SignInStatus>): Promise<void> {
    change({ problem: null, isBusy: true });
    settle(await answer());
  }

  return {
    view,
    open(onChanged) {
      const stop = client.onChanged((status) => {
        // Any web page can open a sign-in link with a false code. That mustn't end a session.
        const isRefused = status.status === 'error' && status.code === 'REFUSED';
        if (isRefused && view.get().status?.status === 'signed-in') return;
        change({ problem: null });
        settle(status);
        onChanged?.(status);
      });
      void client.status().then((status) => change({ status }));
      return stop;
    },
    read,
    readAnew() {
      change({ status: null, problem: null });
      return read();
    },
    async start() {
      change({ problem: null, isWaitingForBrowser: true });
      const problem = signInStartErrorText(await client.start());
      // Who signed in is announced when the browser is done.
      if (problem) change({ problem, isWaitingForBrowser: false });
    },
    async lookAgain() {
      const status = await client.status();
      const { isWaitingForBrowser, isBusy } = view.get();
      if (isWaitingForBrowser && !isBusy) settle(status);
    },
    submitCode: (code) => request(() => client.complete(code)),
    signOut: () => request(() => client.signOut()),
    forgetProblem: () => change({ problem: null }),
  };
}
