import type { SignInStatus } from '@tovrane/shared/bridge';
import { startOrchestrator, type Orchestrator } from '@tovrane/orchestrator/start';
import { afterAll, beforeAll, describe, expect, it, onTestFinished, vi } from 'vitest';
import type { TokenStore } from '../credentials/tokenStore';
import { isDesktopAuthCallback } from './authCallback';
import { createAuthExchange, type AuthExchange } from './authExchange';
import { accountImage } from './signedInUser';
import { createSignInController } from './signInController';
import { guardedFetch, type Fetch } from './guardedFetch';

/** A store in memory, holding what a person's machine would. */
function createStore(address?: string, token?: string) {
  let bag: Record<string, unknown> = {
    ...(address && { orchestratorBaseUrl: address }),
    ...(token && { orchestratorToken: token }),
  };
  const store: TokenStore = {
    get: () =>
      Object.keys(bag).length ? { status: 'configured', credentials: bag } : { status: 'missing' },
    set(value) {
      bag = value as Record<string, unknown>;
      return { status: Object.keys(bag).length ? 'saved' : 'cleared' };
    },
  };
  return { store, content: () => bag };
}

describe('signing in at an orchestrator', () => {
  let orchestrator: Orchestrator;
  beforeAll(async () => {
    orchestrator = await startOrchestrator({ crew: 'none' });
  });
  afterAll(() => orchestrator.close());

  function openApplication() {
    const { store, content } = createStore(`${orchestrator.url}/`);
    const announced: SignInStatus[] = [];
    const opened: string[] = [];
    const controller = createSignInController({
      edition: 'selfhosted',
      store,
      exchange: createAuthExchange({ openExternal: async (url) => void opened.push(url), fetch }),
      onChanged: (status) => announced.push(status),
    });
    return { controller, announced, opened, content };
  }

  it('works by the link and by the pasted code, until the person signs out', async () => {
    const { controller, announced, opened, content } = openApplication();
    expect(await controller.status()).toEqual({ status: 'signed-out' });

    expect(await controller.start()).toEqual({ status: 'opened' });
    const { link } = orchestrator.account.agree(opened[0]!);
    const signedIn = await controller.handleCallback(link);
    expect(signedIn).toMatchObject({ status: 'signed-in', user: { id: expect.any(String) } });
    expect(await controller.status()).toEqual(signedIn);
    expect(content()['orchestratorBaseUrl']).toBe(orchestrator.url);
    const token = content()['orchestratorToken'] as string;

    expect(await controller.signOut()).toEqual({ status: 'signed-out' });
    expect(content()).toEqual({ orchestratorBaseUrl: orchestrator.url });
    const oldSession = createSignInController({
      edition: 'selfhosted',
      store: createStore(orchestrator.url, token).store,
      exchange: {} as AuthExchange,
    });
    expect(await oldSession.status()).toEqual({ status: 'signed-out' });

    await controller.start();
    const { code } = orchestrator.account.agree(opened[1]!);
    expect(await controller.complete(`  ${code}\n`)).toEqual(signedIn);
    expect(announced).toEqual([signedIn, { status: 'signed-out' }, signedIn]);
  });

  it('refuses a code twice, and one that another process asked for', async () => {
    const refused = { status: 'error', code: 'REFUSED' };
    const { controller, opened } = openApplication();
    await controller.start();
    const { code } = orchestrator.account.agree(opened[0]!);
    expect(await openApplication().controller.complete(code)).toEqual(refused);
    expect(await controller.complete(code)).toMatchObject({ status: 'signed-in' });
    expect(await controller.complete(code)).toEqual(refused);
  });

  it('takes the code of one server to no other', async () => {
    const told: unknown[] = [];
    let page = '';
    const exchange = createAuthExchange({
      openExternal: async (url) => void (page = url),
      fetch: (...request) => (told.push(request[0]), fetch(...request)),
    });
    await exchange.requestAuth(orchestrator.url);
    const { code } = orchestrator.account.agree(page);
    await expect(exchange.authenticate('https://other.example', code)).rejects.toThrow('another');
    expect(told).toEqual([]);
    expect(await exchange.authenticate(orchestrator.url, code)).toHaveProperty('token');
  });

  it('takes a code again that a lost connection kept from the server', async () => {
    let isOffline = true;
    let page = '';
    const exchange = createAuthExchange({
      openExternal: async (url) => void (page = url),
      fetch: (...request) => (isOffline ? Promise.reject(new Error('offline')) : fetch(...request)),
    });
    await exchange.requestAuth(orchestrator.url);
    const { code } = orchestrator.account.agree(page);
    await expect(exchange.authenticate(orchestrator.url, code)).rejects.toThrow('offline');
    isOffline = false;
    expect(await exchange.authenticate(orchestrator.url, code)).toHaveProperty('token');
  });
});

describe('the sign-in controller', () => {
  const address = 'https://crew.example';
  const session = { token: 'new', user: { id: 'u', email: '', name: '' } };
  const answering =
    (status: number, body = 'null'): Fetch =>
    async () =>
      new Response(body, { status });

  function open({ store = createStore(address, 'old').store, fetch = answering(200) } = {}) {
    const announced: SignInStatus[] = [];
    const controller = createSignInController({
      edition: 'selfhosted',
      store,
      fetch,
      exchange: { requestAuth: async () => {}, authenticate: async () => session },
      onChanged: (status) => announced.push(status),
    });
    return { controller, announced };
  }

  const signedOut = { status: 'signed-out' };
  const trouble = { status: 'error', code: 'NETWORK' };
  it.each([
    [
      'a user',
      200,
      '{"user":{"id":"u","image":"http://a.example/me.png"}}',
      { status: 'signed-in', user: { id: 'u', email: '', name: '' } },
    ],
    [
      'a user of whom only the id is told',
      200,
      '{"user":{"id":"u"}}',
      { status: 'signed-in', user: { id: 'u', email: '', name: '' } },
    ],
    ['no session', 200, 'null', signedOut],
    ['a user without an id', 200, '{"user":{"id":""}}', signedOut],
    ['a refused token', 401, '', signedOut],
    ['a forbidden token', 403, '', signedOut],
    ['a broken server', 500, '', trouble],
    ['another page', 200, '<html>', trouble],
  ])('reads the session of %s', async (_what, status, body, expected) => {
    expect(await open({ fetch: answering(status, body) }).controller.status()).toEqual(expected);
  });

  it.each<[string, (string | number)[], boolean[]]>([
    ['once it knows nobody twice', ['null', 'null'], [false, true]],
    ['though it was out of reach between', ['null', 500, 'null'], [false, true]],
    ['at once when it refuses it', [401], [false, true]],
    ['not for a moment without anybody', ['null'], [true]],
  ])('takes a session for over %s, until it is known again', async (_when, answers, expected) => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const told: boolean[] = [];
    const controller = createSignInController({
      edition: 'selfhosted',
      store: createStore(address, 'old').store,
      exchange: {} as AuthExchange,
      async fetch() {
        const answer = answers.shift() ?? '{"user":{"id":"u"}}';
        return typeof answer === 'string'
          ? new Response(answer)
          : new Response('', { status: answer });
      },
      onSessionKnown: (isKnown) => told.push(isKnown),
    });
    expect(await controller.status()).toEqual(signedOut);
    await vi.advanceTimersByTimeAsync(60_000);
    await controller.status();
    expect(told).toEqual(expected);
  });

  it('takes the next session for over, too, while the last one is in doubt', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const told: boolean[] = [];
    const { store } = createStore(address, 'old');
    const controller = createSignInController({
      edition: 'selfhosted',
      store,
      exchange: {} as AuthExchange,
      fetch: answering(200),
      onSessionKnown: (isKnown) => told.push(isKnown),
    });
    await controller.status();
    store.set({ orchestratorBaseUrl: address, orchestratorToken: 'new' });
    await controller.status();
    await vi.advanceTimersByTimeAsync(60_000);
    expect(told).toEqual([false]);
  });

  it('signs out here even when the server is out of reach', async () => {
    const { store, content } = createStore(address, 'old');
    const unreachable: Fetch = async () => {
      throw new TypeError('fetch failed');
    };
    const { controller, announced } = open({ store, fetch: unreachable });
    expect(await controller.signOut()).toEqual({ status: 'signed-out' });
    expect(content()).toEqual({ orchestratorBaseUrl: address });
    expect(announced).toEqual([{ status: 'signed-out' }]);
  });

  it('forgets the session even when the disk is full', async () => {
    const { store, content } = createStore(address, 'old');
    const { set } = store;
    store.set = (value) =>
      content()['orchestratorToken'] && JSON.stringify(value) !== '{}'
        ? { status: 'error', code: 'STORAGE_ERROR' }
        : set(value);
    expect(await open({ store }).controller.signOut()).toEqual({ status: 'signed-out' });
    expect(content()).toEqual({ orchestratorBaseUrl: address });
  });

  it('reports a session that could not be kept as a failure', async () => {
    const store = createStore(address).store;
    store.set = () => ({ status: 'unavailable', code: 'ENCRYPTION_UNAVAILABLE' });
    const { controller, announced } = open({ store });
    const failure = { status: 'error', code: 'STORAGE' };
    expect(await controller.complete('code')).toEqual(failure);
    expect(await controller.signOut()).toEqual(failure);
    expect(announced).toEqual([failure, failure]);
  });

  it('announces neither a blank code, a foreign link nor the opened browser', async () => {
    const { controller, announced } = open();
    expect(await controller.complete('  ')).toEqual({ status: 'error', code: 'REFUSED' });
    expect(await controller.complete(undefined)).toEqual({ status: 'error', code: 'REFUSED' });
    expect(await controller.handleCallback('tovrane://auth/callback#token=abc')).toBeNull();
    await controller.start();
    expect(announced).toEqual([]);
  });

  it('asks nobody without an address', async () => {
    const { controller, announced } = open({ store: createStore().store });
    const unconfigured = { status: 'unconfigured' };
    expect(await controller.status()).toEqual(unconfigured);
    expect(await controller.start()).toEqual(unconfigured);
    expect(await controller.complete('code')).toEqual(unconfigured);
    expect(await controller.signOut()).toEqual({ status: 'signed-out' });
    expect(announced).toEqual([unconfigured, { status: 'signed-out' }]);
  });

  it('does not wait for ever for a server that never answers', async () => {
    const silent: Fetch = (_input, init) =>
      new Promise((_resolve, reject) => {
        init?.signal?.addEventListener('abort', () => reject(init.signal?.reason));
      });
    await expect(guardedFetch(silent, 5)(address)).rejects.toThrow('timeout');
  });
});

describe('a link from the browser', () => {
  const callback = 'tovrane-selfhosted://auth/callback';

  it.each([
    [`${callback}#token=aB9-_==`, true],
    [`TOVRANE-SELFHOSTED://auth/callback#token=a`, true],
    [`${callback}#token=${'a'.repeat(1024)}`, true],
    [`${callback}#token=${'a'.repeat(1025)}`, false],
    [`${callback}#token=`, false],
    [`${callback}#token=a+b`, false],
    [`${callback}#token=a===`, false],
    [`${callback}#code=a`, false],
    [`${callback}?x=1#token=a`, false],
    [`tovrane-selfhosted://me:word@auth/callback#token=a`, false],
    [`tovrane-selfhosted://auth/other#token=a`, false],
    [`tovrane-selfhosted://other/callback#token=a`, false],
    [`tovrane://auth/callback#token=a`, false],
    ['--flag', false],
    [undefined, false],
  ])('%s is a sign-in callback: %s', (link, expected) => {
    expect(isDesktopAuthCallback(link, 'selfhosted')).toBe(expected);
  });
});

it.each([
  ['https://a.example/me.png', true],
  ['http://a.example/me.png', false],
  ['data:image/png;base64,AA', false],
  [7, false],
])('shows the account picture %s: %s', (image, shown) => {
  expect(accountImage(image)).toEqual(shown ? { image } : {});
});
