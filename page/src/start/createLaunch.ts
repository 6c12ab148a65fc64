import { createSignIn, type SignIn } from '../account/createSignIn';
import { goToOrchestrator, type MoveServices } from '../account/goToOrchestrator';
import {
  validateOrchestratorAddress,
  withoutTrailingSlashes,
} from '../account/orchestratorAddress';
import type { authBridgeClient } from '../bridge/bridgeClients';
import { createStore, type Store } from '../store/store';
import { readRecord, writeRecord, type WindowStorage } from '../store/windowRecord';
import { translate } from '../text/translation';

export interface LaunchServices extends Omit<MoveServices, 'signOut'> {
  signIn: typeof authBridgeClient;
  /** What this window keeps for whoever was signed in goes with them. */
  forget(): void;
  storage(): WindowStorage | null;
}

/** The orchestrator's address, while the person gives or changes it. */
interface AddressView {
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

const PERSON_KEY = 'tovrane.person';

/** Brings a person from the start of the client to a session. */
export function createLaunch(launchServices: LaunchServices): Launch {
  const { signIn: client, forget, storage, ...services } = launchServices;
  const signIn = createSignIn(client);
  const view = createStore<AddressView>({
    isChangingAddress: false,
    address: '',
    addressProblem: null,
    isCheckingAddress: false,
  });
  const change = (changes: Partial<AddressView>) => view.set({ ...view.get(), ...changes });

  async function moveTo(address: string): Promise<string | null> {
    const { signOut } = client;
    const move = await goToOrchestrator(withoutTrailingSlashes(address), { ...services, signOut });
    if (move.status === 'unusable') return move.problem;
    return move.status === 'saved' ? null : translate('launch.launchGate.thisMachineCouldNotStore');
  }

  /** Whose session has ended elsewhere never signs out here, and anybody may follow. */
  function keepForPerson() {
    const { status } = signIn.view.get();
    if (status?.status !== 'signed-in') return;
    const { id } = status.user;
    const { id: before = id } = readRecord(storage(), PERSON_KEY);
    if (before !== id) forget();
    writeRecord(storage(), PERSON_KEY, { id });
  }

  return {
    signIn,
    view,

    open() {
      const unfollow = signIn.view.subscribe(keepForPerson);
      const close = signIn.open(({ status }) => {
        if (status === 'signed-out') forget();
        // The way to another server leads through a sign-out.
        if (!view.get().isCheckingAddress) change({ isChangingAddress: false });
      });
      return () => {
        unfollow();
        close();
      };
    },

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
      const addressProblem = await moveTo(address.trim());
      change({ isCheckingAddress: false, addressProblem });
      if (addressProblem) return;
      change({ isChangingAddress: false });
      await signIn.readAnew();
    },
  };
}
