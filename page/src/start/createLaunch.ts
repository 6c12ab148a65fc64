import { createSignIn, type SignIn } from '../account/createSignIn';
import {
  addressProbeText,
  validateOrchestratorAddress,
  type AddressProbe,
} from '../account/orchestratorAddress';
import type { authBridgeClient } from '../bridge/bridgeClients';
import { createStore, type Store } from '../store/store';
import { translate } from '../text/translation';

export interface LaunchServices {
  signIn: typeof authBridgeClient;
  probeAddress(address: string): Promise<AddressProbe>;
  /** False when the machine couldn't store it. */
  saveAddress(address: string): Promise<boolean>;
  /** What this window keeps for whoever was signed in goes with them. */
  forget(): void;
}

/** The orchestrator's address, while the person gives or changes it. */
export interface AddressView {
  /** The person wants another address than the stored one. */
  isChangingAddress: boolean;
  address: string;
  addressProblem: string | null;
  isCheckingAddress: boolean;
}

export interface Launch {
  signIn: SignIn;
  view: Store<AddressView>;
  /** Asks who is signed in and listens for changes, until the function that it gives is called. */
  open(): () => void;
  changeAddress(): void;
  keepAddress(): void;
  typeAddress(address: string): void;
  submitAddress(): Promise<void>;
}

/** Brings a person from the start of the client to a session. */
export function createLaunch({
  signIn: client,
  probeAddress,
  saveAddress,
  forget,
}: LaunchServices): Launch {
  const signIn = createSignIn(client);
  const view = createStore<AddressView>({
    isChangingAddress: false,
    address: '',
    addressProblem: null,
    isCheckingAddress: false,
  });
  const change = (changes: Partial<AddressView>) => view.set({ ...view.get(), ...changes });

  async function checkAddress(address: string): Promise<string | null> {
    const problem = addressProbeText(await probeAddress(address), address);
    if (problem) return problem;
    return (await saveAddress(address))
      ? null
      : translate('launch.launchGate.thisMachineCouldNotStore');
  }

  return {
    signIn,
    view,

    open: () =>
      signIn.open(({ status }) => {
        if (status === 'signed-out') forget();
        change({ isChangingAddress: false });
      }),

    changeAddress() {
      signIn.forgetProblem();
      change({ isChangingAddress: true });
    },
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
      await signIn.readAnew();
    },
  };
}
