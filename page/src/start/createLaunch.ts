import type { SignInStatus } from '@tovrane/shared/bridge';
import {
  addressProbeText,
  validateOrchestratorAddress,
  type AddressProbe,
} from '../account/model/orchestratorAddress';
import { signInStartErrorText } from '../account/model/signInTexts';
import type { authBridgeClient } from '../bridge/bridgeClients';
import { createStore, type Store } from '../store/store';
import { translate } from '../text/translation';
import { launchStateFromAuth, type LaunchState } from './launchState';

export interface LaunchServices {
  signIn: typeof authBridgeClient;
  probeAddress(address: string): Promise<AddressProbe>;
  /** False when the machine couldn't store it. */
  saveAddress(address: string): Promise<boolean>;
  /** Drops what this window keeps for the person. */
  forget(): void;
}

export interface LaunchView {
  state: LaunchState;
  isWaitingForBrowser: boolean;
  /** A code is being exchanged, or the person signed out. */
  isBusy: boolean;
  signInProblem: string | null;
  /** The person wants another address than the stored one. */
  isChangingAddress: boolean;
  address: string;
  addressProblem: string | null;
  isCheckingAddress: boolean;
}

export interface Launch {
  view: Store<LaunchView>;
  /** Asks who is signed in and listens for changes, until the function that it gives is called. */
  open(): () => void;
  retry(): Promise<void>;
  startSignIn(): Promise<void>;
  /** For when the person is back from the browser: if nobody signed in, they may start again. */
  lookAgain(): Promise<void>;
  submitCode(code: string): Promise<void>;
  signOut(): Promise<void>;
  changeAddress(): void;
  keepAddress(): void;
  typeAddress(address: string): void;
  submitAddress(): Promise<void>;
}

const AT_FIRST: LaunchView = {
  state: { kind: 'checking' },
  isWaitingForBrowser: false,
  isBusy: false,
  signInProblem: null,
  isChangingAddress: false,
  address: '',
  addressProblem: null,
  isCheckingAddress: false,
};

/** Brings a person from the start of the client to a session. */
export function createLaunch({
  signIn,
  probeAddress,
  saveAddress,
  forget,
}: LaunchServices): Launch {
  const view = createStore(AT_FIRST);
  const change = (changes: Partial<LaunchView>) => view.set({ ...view.get(), ...changes });

  function apply(status: SignInStatus): void {
    change({ state: launchStateFromAuth(status), isWaitingForBrowser: false, isBusy: false });
  }

  function hear(status: SignInStatus): void {
    // Any web page can open a sign-in link with a false code. That mustn't end a session.
    const isRefused = status.status === 'error' && status.code === 'REFUSED';
    if (isRefused && view.get().state.kind === 'ready') return;
    if (status.status === 'signed-out') forget();
    change({ signInProblem: null, isChangingAddress: false });
    apply(status);
  }

  async function retry(): Promise<void> {
    change({ signInProblem: null, state: { kind: 'checking' } });
    apply(await signIn.status());
  }

  async function request(status: () => Promise<SignInStatus>): Promise<void> {
    change({ signInProblem: null, isBusy: true });
    apply(await status());
  }

  async function checkAddress(address: string): Promise<string | null> {
    const problem = addressProbeText(await probeAddress(address), address);
    if (problem) return problem;
    return (await saveAddress(address))
      ? null
      : translate('launch.launchGate.thisMachineCouldNotStore');
  }

  return {
    view,

    open() {
      const stop = signIn.onChanged(hear);
      void signIn.status().then(apply);
      return stop;
    },

    retry,

    async startSignIn() {
      change({ signInProblem: null, isWaitingForBrowser: true });
      const problem = signInStartErrorText(await signIn.start());
      // Who signed in is announced when the browser is done.
      if (problem) change({ signInProblem: problem, isWaitingForBrowser: false });
    },

    async lookAgain() {
      const status = await signIn.status();
      const { isWaitingForBrowser, isBusy } = view.get();
      if (isWaitingForBrowser && !isBusy) apply(status);
    },

    submitCode: (code) => request(() => signIn.complete(code)),
    signOut: () => request(() => signIn.signOut()),

    changeAddress: () => change({ isChangingAddress: true, signInProblem: null }),
    keepAddress: () => change({ isChangingAddress: false }),
    typeAddress: (address) => change({ address, addressProblem: null }),

    async submitAddress() {
      const { address, isCheckingAddress } = view.get();
      if (isCheckingAddress) return;
      const typingProblem = validateOrchestratorAddress(address);
      change({ addressProblem: typingProblem });
      if (typingProblem) return;

      change({ isCheckingAddress: true });
      const addressProblem = await checkAddress(address.trim());
      change({ isCheckingAddress: false, addressProblem });
      if (addressProblem) return;
      change({ isChangingAddress: false });
      await retry();
    },
  };
}
