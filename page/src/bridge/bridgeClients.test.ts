import type { TovraneBridge } from '@tovrane/shared/bridge';
import { describe, expect, test, vi } from 'vitest';
import { createBridgeClients } from './bridgeClients';

type Namespaces = { [Name in keyof TovraneBridge]?: Partial<TovraneBridge[Name]> };

const clientsOf = (bridge?: Namespaces) => createBridgeClients(() => bridge as TovraneBridge);

const reject = () => Promise.reject(new Error('no handler'));
const rejectingBridge: Namespaces = new Proxy(
  {},
  { get: () => new Proxy({}, { get: () => reject }) },
);

const ipcError = { status: 'error', code: 'IPC_ERROR' };

describe('without an answer each client gives a value of its own kind', () => {
  test.each([
    ['there is no bridge', undefined, { status: 'unconfigured' }],
    ['the bridge lacks the namespace', {}, ipcError],
    ['the call is rejected', rejectingBridge, ipcError],
  ])('when %s', async (_, bridge, signIn) => {
    const clients = clientsOf(bridge);
    clients.setAppLocale('de');
    clients.setAppTheme('dark');
    expect({
      readToken: await clients.readToken(),
      tokenState: await clients.tokenBridgeClient.getState(),
      tokenSet: await clients.tokenBridgeClient.set({}),
      edition: await clients.appBridgeClient.edition(),
      version: await clients.appBridgeClient.version(),
      update: await clients.updateBridgeClient.state(),
      install: await clients.updateBridgeClient.install(),
      open: await clients.shellBridgeClient.open('https://example.org'),
      signInStatus: await clients.authBridgeClient.status(),
      signOut: await clients.authBridgeClient.signOut(),
      connectors: await clients.localConnectorBridgeClient.list(),
      prompt: await clients.localConnectorBridgeClient.currentPrompt(),
      responded: await clients.localConnectorBridgeClient.respondPrompt({
        kind: 'confirm_task',
        requestId: 'r',
        approved: true,
      }),
    }).toEqual({
      readToken: {},
      tokenState: ipcError,
      tokenSet: ipcError,
      edition: null,
      version: null,
      update: { status: 'idle' },
      install: ipcError,
      open: { status: 'failed' },
      signInStatus: signIn,
      signOut: signIn,
      connectors: ipcError,
      prompt: null,
      responded: false,
    });
  });
});

test('an unreadable store gives no credentials, and its reason on request', async () => {
  const answer = { status: 'unavailable', code: 'ENCRYPTION_UNAVAILABLE' } as const;
  const { tokenBridgeClient } = clientsOf({ token: { get: async () => answer } });
  expect(await tokenBridgeClient.get()).toEqual({});
  expect(await tokenBridgeClient.getState()).toEqual(answer);
});

test('a refused update request shows as no update, but a refused install is told', async () => {
  const refused = { status: 'error', code: 'UNAUTHORIZED' } as const;
  const { updateBridgeClient } = clientsOf({
    update: { state: async () => refused, install: async () => refused },
  });
  expect(await updateBridgeClient.state()).toEqual({ status: 'idle' });
  expect(await updateBridgeClient.install()).toEqual(refused);
});

test('a subscription ends through the function it gave, and is harmless without a bridge', () => {
  const end = vi.fn<() => void>();
  clientsOf({ menu: { onNewBot: () => end } }).menuBridgeClient.onNewBot(() => {})();
  expect(end).toHaveBeenCalledOnce();

  for (const bridge of [undefined, {}]) {
    const { localConnectorBridgeClient } = clientsOf(bridge);
    expect(localConnectorBridgeClient.isSupported()).toBe(false);
    const stop = localConnectorBridgeClient.onPrompt(() => {});
    stop();
    stop();
  }
});
