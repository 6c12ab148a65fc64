import type { SignInStatus } from '@tovrane/shared/bridge';
import { expect, test } from 'vitest';
import { createSignIn } from './createSignIn';
import { fakeSignInClient, refused, signedIn, signedOut } from './fakeSignInClient';

async function openedWith(status: SignInStatus) {
  const { client, answers, announce } = fakeSignInClient(status);
  const signIn = createSignIn(client);
  const heard: SignInStatus[] = [];
  signIn.open((next) => heard.push(next));
  await answered();
  return { signIn, answers, announce, heard, now: signIn.view.get };
}

const answered = () => new Promise<void>((resolve) => setTimeout(resolve));

test('a refused sign-in link ends the wait for the browser, but never a session', async () => {
  const { signIn, announce, heard, now } = await openedWith(signedOut);
  await signIn.start();
  expect(now().isWaitingForBrowser).toBe(true);
  announce(refused);
  expect(now()).toMatchObject({ status: refused, isWaitingForBrowser: false });

  announce(signedIn);
  announce(refused);
  expect(now().status).toEqual(signedIn);
  expect(heard).toEqual([refused, signedIn]);
});

test('a browser that does not open says why, and the person may try again', async () => {
  const { signIn, answers, now } = await openedWith(signedOut);
  answers.start = { status: 'error', code: 'NETWORK' };
  await signIn.start();
  expect(now()).toMatchObject({
    problem: 'This machine has no browser to open, or it refused to open.',
    isWaitingForBrowser: false,
  });
});

test('who comes back from the browser without signing in may start again', async () => {
  const { signIn, now } = await openedWith(signedOut);
  await signIn.start();
  await signIn.lookAgain();
  expect(now().isWaitingForBrowser).toBe(false);
});

test.each([signedIn, refused])('a code can be used while the browser is open: %j', async (end) => {
  const { signIn, answers, now } = await openedWith(signedOut);
  answers.complete = end;
  await signIn.start();
  const exchange = signIn.submitCode('abc');
  expect(now().isBusy).toBe(true);
  await exchange;
  expect(now()).toMatchObject({ status: end, isBusy: false, isWaitingForBrowser: false });
  await signIn.signOut();
  expect(now()).toMatchObject({ status: signedOut, isBusy: false });
});
