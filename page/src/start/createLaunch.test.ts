import type { SignInStatus } from '@tovrane/shared/bridge';
import { expect, test, vi } from 'vitest';
import type { AddressProbe } from '../account/model/orchestratorAddress';
import { createLaunch } from './createLaunch';

const user = { id: 'u1', name: 'Ada', email: 'ada@example.org' };
const signedIn: SignInStatus = { status: 'signed-in', user };
const signedOut: SignInStatus = { status: 'signed-out' };
const refused: SignInStatus = { status: 'error', code: 'REFUSED' };

/** A launch whose main process answers from `answers` and announces through `announce`. */
function launchWith(status: SignInStatus, probe: AddressProbe = 401, isStored = true) {
  const answers = { status, start: { status: 'opened' } as SignInStatus, complete: signedIn };
  const saved: string[] = [];
  const forget = vi.fn<() => void>();
  let announce!: (status: SignInStatus) => void;
  const launch = createLaunch({
    signIn: {
      status: async () => answers.status,
      start: async () => answers.start,
      complete: async () => answers.complete,
      signOut: async () => signedOut,
      onChanged(listener) {
        announce = listener;
        return () => {};
      },
    },
    probeAddress: async () => probe,
    async saveAddress(address) {
      saved.push(address);
      if (isStored) answers.status = signedOut;
      return isStored;
    },
    forget,
  });
  launch.open();
  return { launch, answers, saved, forget, announce, kind: () => launch.view.get().state.kind };
}

const answered = () => new Promise<void>((resolve) => setTimeout(resolve));

test('a refused sign-in link ends the wait for the browser, but never a session', async () => {
  const { launch, announce, kind, forget } = launchWith(signedOut);
  await answered();
  await launch.startSignIn();
  expect(launch.view.get().isWaitingForBrowser).toBe(true);

  announce(refused);
  expect(kind()).toBe('blocked');
  expect(launch.view.get().isWaitingForBrowser).toBe(false);

  announce(signedIn);
  announce(refused);
  expect(kind()).toBe('ready');
  expect(forget).not.toHaveBeenCalled();
  announce(signedOut);
  expect(kind()).toBe('signed-out');
  expect(forget).toHaveBeenCalledOnce();
});

test('a browser that does not open says why, and the person may try again', async () => {
  const { launch, answers } = launchWith(signedOut);
  await answered();
  answers.start = { status: 'error', code: 'NETWORK' };
  await launch.startSignIn();
  expect(launch.view.get()).toMatchObject({
    signInProblem: 'This machine has no browser to open, or it refused to open.',
    isWaitingForBrowser: false,
  });
});

test('who comes back from the browser without signing in may start again', async () => {
  const { launch } = launchWith(signedOut);
  await answered();
  await launch.startSignIn();
  await launch.lookAgain();
  expect(launch.view.get().isWaitingForBrowser).toBe(false);
});

test('a code can be used while the browser is still open', async () => {
  const { launch, kind } = launchWith(signedOut);
  await answered();
  await launch.startSignIn();
  const exchange = launch.submitCode('abc');
  expect(launch.view.get().isBusy).toBe(true);
  await exchange;
  expect(kind()).toBe('ready');
  await launch.signOut();
  expect(launch.view.get()).toMatchObject({ state: { kind: 'signed-out' }, isBusy: false });
});

test.each<[string, AddressProbe, boolean, string]>([
  ['ftp://host', 401, true, 'http:// or https://'],
  ['http://host', 'unreachable', true, 'Nothing answered'],
  ['http://host', 401, false, 'could not store the address'],
])('the address %s, answered with %s, stays in its field', async (address, probe, stored, why) => {
  const { launch, kind } = launchWith({ status: 'unconfigured' }, probe, stored);
  await answered();
  launch.typeAddress(address);
  await launch.submitAddress();
  expect(kind()).toBe('needs-address');
  expect(launch.view.get()).toMatchObject({ address, isCheckingAddress: false });
  expect(launch.view.get().addressProblem).toContain(why);
  launch.typeAddress(`${address}2`);
  expect(launch.view.get().addressProblem).toBeNull();
});

test('a good address is stored once, and leads to the sign-in', async () => {
  const { launch, saved, kind } = launchWith({ status: 'unconfigured' });
  await answered();
  launch.typeAddress(' http://host ');
  await Promise.all([launch.submitAddress(), launch.submitAddress()]);
  expect(saved).toEqual(['http://host']);
  expect(kind()).toBe('signed-out');
});
