import type { CredentialBag, SignInStatus } from '@tovrane/shared/bridge';
import { expect, test } from 'vitest';
import type { AddressProbe } from '../../account/model/orchestratorAddress';
import { ApiRequestError, apiFailureForStatus } from '../../api/apiFailure';
import { createOrchestratorAccess } from './createOrchestratorAccess';

const user = { id: 'u', name: 'Robin', email: '' };
const signedIn: SignInStatus = { status: 'signed-in', user };
const refused: SignInStatus = { status: 'error', code: 'REFUSED' };

interface Machine {
  token?: string;
  status?: SignInStatus;
  completed?: SignInStatus;
  probe?: AddressProbe | Promise<AddressProbe>;
  models?: () => Promise<number>;
}

/** The pane as a person finds it, with what became of the credentials. */
async function openPane({
  token,
  status = token ? signedIn : { status: 'signed-out' },
  completed = signedIn,
  probe = 401,
  models = async () => 2,
}: Machine = {}) {
  let stored: CredentialBag = {
    orchestratorBaseUrl: 'https://home.test',
    ...(token && { orchestratorToken: token }),
  };
  let reconnections = 0;
  let announce: (status: SignInStatus) => void = () => {};
  const access = createOrchestratorAccess(user, {
    credentials: {
      getState: async () => ({ status: 'configured', credentials: stored }),
      async set(credentials) {
        stored = credentials;
        return { status: 'saved' };
      },
    },
    signIn: {
      status: async () => status,
      start: async () => ({ status: 'opened' }),
      async complete() {
        announce(completed);
        return completed;
      },
      signOut: async () => ({ status: 'signed-out' }),
      onChanged(listener) {
        announce = listener;
        return () => {};
      },
    },
    probeAddress: async () => probe,
    countModels: models,
    onCredentialsChanged: () => void (reconnections += 1),
  });
  access.open();
  await settled();
  return {
    access,
    view: access.view.get,
    announce: (next: SignInStatus) => announce(next),
    stored: () => stored,
    reconnections: () => reconnections,
  };
}

const settled = () => new Promise((resolve) => setTimeout(resolve));

const answering = (status: number) => () =>
  Promise.reject(new ApiRequestError(apiFailureForStatus(status)));

test.each<[string, string, Machine, object]>([
  ['a bad address', 'ftp://x', {}, { kind: 'failed', message: expect.stringContaining('http://') }],
  ['one that nobody signed in to', 'https://new', {}, { kind: 'reachable' }],
  ['a dead one', 'https://new', { probe: 'unreachable' }, { kind: 'failed' }],
  ['another one', 'https://new', { token: 't' }, { kind: 'reachable' }],
  ['the own one', 'https://home.test/', { token: 't' }, { kind: 'ok', modelCount: 2 }],
  [
    'one that knows nobody here',
    'https://home.test',
    { token: 't', models: answering(401) },
    { message: expect.stringContaining('rejected this token') },
  ],
  [
    'one that breaks off',
    'https://home.test',
    { token: 't', models: () => Promise.reject(new DOMException('', 'TimeoutError')) },
    { message: expect.stringContaining('Nothing answered') },
  ],
])('testing the connection to %s', async (_what, address, machine, result) => {
  const { access, view } = await openPane(machine);
  access.typeAddress(address);
  await access.test();
  expect(view().test).toMatchObject(result);
});

test('an answer about an address that was edited meanwhile is dropped', async () => {
  const { access, view } = await openPane();
  access.typeAddress('https://one');
  const test = access.test();
  access.typeAddress('https://two');
  await test;
  expect(view().test).toEqual({ kind: 'idle' });
});

test('another path is saved with the session that is there, and the room connects anew', async () => {
  const { access, view, stored, reconnections } = await openPane({ token: 't' });
  access.typeAddress('ftp://x');
  await access.save();
  expect(view().saveError).toContain('http://');
  access.typeAddress(' https://home.test/crew ');
  await access.save();
  expect(view()).toMatchObject({ status: signedIn, saveError: null, isSaved: true });
  expect(stored()).toEqual({
    orchestratorBaseUrl: 'https://home.test/crew',
    orchestratorToken: 't',
  });
  expect(reconnections()).toBe(1);
});

test('another server is saved without the session, which ends here', async () => {
  const { access, view, stored } = await openPane({ token: 't' });
  access.typeAddress('https://moved.test');
  await access.save();
  expect(stored()).toEqual({ orchestratorBaseUrl: 'https://moved.test' });
  expect(view().status).toEqual({ status: 'signed-out' });
});

test('a code can be pasted while the browser is open, and a refused one is told', async () => {
  const { access, view } = await openPane({ completed: refused });
  await access.startSignIn();
  expect(view()).toMatchObject({ isWaitingForBrowser: true, isBusy: false });
  await access.submitCode('code');
  expect(view()).toMatchObject({ status: refused, isWaitingForBrowser: false, isBusy: false });
});

test('a false sign-in link changes nothing for whoever is signed in', async () => {
  const { view, announce, reconnections } = await openPane({ token: 't' });
  announce(refused);
  await settled();
  expect(view().status).toEqual(signedIn);
  expect(reconnections()).toBe(0);
});
