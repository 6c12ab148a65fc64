import type { SignedInUser, SignInStatus } from '@tovrane/shared/bridge';
import {
  credentialReadErrorText,
  credentialSaveErrorText,
  credentialsFormFromStore,
  credentialsFromForm,
  EMPTY_CREDENTIALS_FORM,
  withAddress,
  type CredentialsForm,
} from '../../account/model/credentialsForm';
import { validateOrchestratorAddress } from '../../account/model/orchestratorAddress';
import { signInStartErrorText } from '../../account/model/signInTexts';
import type { authBridgeClient, tokenBridgeClient } from '../../bridge/bridgeClients';
import { createStore, type Store } from '../../store/store';
import {
  testConnection,
  type ConnectionProbes,
  type ConnectionTestResult,
} from './connectionCheck';

interface AccessServices extends ConnectionProbes {
  signIn: typeof authBridgeClient;
  credentials: Pick<typeof tokenBridgeClient, 'getState' | 'set'>;
  /** Lets the room connect anew. */
  onCredentialsChanged(): void;
}

export interface AccessView {
  status: SignInStatus;
  isBusy: boolean;
  isWaitingForBrowser: boolean;
  signInProblem: string | null;
  /** The address as it is being edited, with the token that may be sent there. */
  typed: CredentialsForm;
  stored: CredentialsForm;
  readError: string | null;
  test: ConnectionTestResult;
  saveError: string | null;
  isSaved: boolean;
}

const AT_FIRST: Omit<AccessView, 'status'> = {
  isBusy: false,
  isWaitingForBrowser: false,
  signInProblem: null,
  typed: EMPTY_CREDENTIALS_FORM,
  stored: EMPTY_CREDENTIALS_FORM,
  readError: null,
  test: { kind: 'idle' },
  saveError: null,
  isSaved: false,
};

export type OrchestratorAccess = ReturnType<typeof createOrchestratorAccess>;

/** Where the person's orchestrator is and who is signed in there, while they look at it and change it. */
export function createOrchestratorAccess(user: SignedInUser, services: AccessServices) {
  const { signIn, credentials, onCredentialsChanged } = services;
  const view = createStore<AccessView>({ ...AT_FIRST, status: { status: 'signed-in', user } });
  const change = (changes: Partial<AccessView>) => view.set({ ...view.get(), ...changes });

  async function readCredentials(): Promise<void> {
    const answer = await credentials.getState();
    const stored = credentialsFormFromStore(answer);
    change({ typed: stored, stored, readError: credentialReadErrorText(answer) });
  }

  async function hear(status: SignInStatus): Promise<void> {
    // Any web page can open a sign-in link with a false code. That mustn't look like a sign-out.
    const isRefused = status.status === 'error' && status.code === 'REFUSED';
    if (isRefused && view.get().status.status === 'signed-in') return;
    change({ status, isBusy: false, isWaitingForBrowser: false, signInProblem: null });
    await readCredentials();
    onCredentialsChanged();
  }

  /** Every window hears the outcome, this one included: `hear` does the rest. */
  async function request(status: () => Promise<SignInStatus>): Promise<void> {
    change({ signInProblem: null, isBusy: true });
    change({ status: await status(), isBusy: false });
  }

  return {
    view: view as Store<AccessView>,

    /** Reads how things stand and follows them, until the function that it gives is called. */
    open(): () => void {
      const stop = signIn.onChanged((status) => void hear(status));
      void readCredentials();
      void signIn.status().then((status) => change({ status }));
      return stop;
    },

    async startSignIn(): Promise<void> {
      change({ signInProblem: null, isWaitingForBrowser: true });
      const signInProblem = signInStartErrorText(await signIn.start());
      if (signInProblem) change({ signInProblem, isWaitingForBrowser: false });
    },
    stopWaiting: () => change({ isWaitingForBrowser: false }),
    submitCode: (code: string) => request(() => signIn.complete(code)),
    signOut: () => request(() => signIn.signOut()),

    typeAddress(baseUrl: string): void {
      change({
        typed: withAddress(view.get().stored, baseUrl),
        test: { kind: 'idle' },
        saveError: null,
        isSaved: false,
      });
    },

    async test(): Promise<void> {
      const { typed } = view.get();
      const message = validateOrchestratorAddress(typed.baseUrl);
      if (message) return change({ test: { kind: 'failed', message } });
      const checking: ConnectionTestResult = { kind: 'checking' };
      change({ test: checking });
      const test = await testConnection(typed, services);
      // Of an address that was edited meanwhile the answer says nothing.
      if (view.get().test === checking) change({ test });
    },

    async save(): Promise<void> {
      const { typed, stored } = view.get();
      const typingError = validateOrchestratorAddress(typed.baseUrl);
      if (typingError) return change({ saveError: typingError });
      const saveError = credentialSaveErrorText(await credentials.set(credentialsFromForm(typed)));
      if (saveError) return change({ saveError });
      change({ saveError, stored: typed, isSaved: view.get().typed === typed });
      // Another server: the session stays behind, and every window asks for a sign-in there.
      if (stored.token && !typed.token) return request(() => signIn.signOut());
      onCredentialsChanged();
      change({ status: await signIn.status() });
    },
  };
}
