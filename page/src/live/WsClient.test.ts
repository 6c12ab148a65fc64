import type { CredentialBag } from '@tovrane/shared/bridge';
import type { ServerFrame } from '@tovrane/shared/ws';
import { expect, test } from 'vitest';
import { FakeSocket, frame } from './FakeSocket';
import { WsClient } from './WsClient';

const signedIn = { orchestratorBaseUrl: 'https://home.test:8443/orch', orchestratorToken: 'a+/b' };

/** Lets everything that is already due happen. */
const settled = () => new Promise((resolve) => setTimeout(resolve));

function connection(tokenProvider: () => Promise<CredentialBag> = async () => signedIn) {
  const sockets: FakeSocket[] = [];
  const delays: number[] = [];
  const frames: ServerFrame[] = [];
  const errors: string[] = [];
  let endWait: (() => void) | undefined;
  const client = new WsClient({
    tokenProvider,
    onFrame: (frame) => frames.push(frame),
    onError: (error) => errors.push(`${error.code}: ${error.message}`),
    webSocketFactory(url) {
      const socket = new FakeSocket(url);
      sockets.push(socket);
      return socket as unknown as WebSocket;
    },
    wait(delayMs) {
      delays.push(delayMs);
      return new Promise((resolve) => {
        endWait = resolve;
      });
    },
  });
  client.start();
  return {
    client,
    sockets,
    delays,
    frames,
    errors,
    retry: async () => {
      await settled();
      endWait?.();
      await settled();
      return sockets.at(-1)!;
    },
  };
}

test.each([
  ['https://home.test:8443/orch?a=1#b', 'wss://home.test:8443/ws?token=a%2B%2Fb'],
  ['http://localhost:3000', 'ws://localhost:3000/ws?token=a%2B%2Fb'],
  ['home.test:8443', null],
  ['not an address', null],
])('with the address %s the socket is at %s', async (orchestratorBaseUrl, url) => {
  const { client, sockets, errors } = connection(async () => ({
    ...signedIn,
    orchestratorBaseUrl,
  }));
  await settled();
  expect(sockets.map((socket) => socket.url)).toEqual(url ? [url] : []);
  if (url) return;
  expect(client.connection.get().status).toBe('disconnected');
  expect(errors).toEqual([
    'CONFIGURATION_ERROR: The server address in Settings → General is not valid.',
  ]);
});

test('a lost connection is tried again ever more slowly, and quickly after one that held', async () => {
  const { client, sockets, delays, retry } = connection();
  await settled();
  for (let attempt = 0; attempt < 7; attempt += 1) {
    sockets.at(-1)!.drop();
    await retry();
  }
  expect(delays).toEqual([1000, 2000, 4000, 8000, 16_000, 30_000, 30_000]);
  expect(client.connection.get()).toEqual({
    status: 'reconnecting',
    attempt: 7,
    retryDelayMs: 30_000,
  });
  sockets.at(-1)!.open();
  expect(client.connection.get()).toEqual({ status: 'connected', attempt: 0, retryDelayMs: null });
  sockets.at(-1)!.drop();
  await settled();
  expect(delays.at(-1)).toBe(1000);
});

test('without a sign-in it gives up until it is started again', async () => {
  let credentials: CredentialBag = { ...signedIn, orchestratorToken: ' ' };
  const { client, sockets, delays, errors } = connection(async () => credentials);
  await settled();
  expect(client.connection.get().status).toBe('disconnected');
  expect(errors).toEqual([
    'CONFIGURATION_ERROR: This app is not signed in yet. Sign in from Settings → General.',
  ]);
  credentials = signedIn;
  client.start();
  await settled();
  expect([sockets.length, delays.length]).toEqual([1, 0]);
});

test('an opening that was stopped never makes a socket', async () => {
  const waiting: (() => void)[] = [];
  const { client, sockets } = connection(
    () => new Promise((resolve) => waiting.push(() => resolve(signedIn))),
  );
  client.start();
  client.stop();
  client.start();
  for (const answer of waiting) answer();
  await settled();
  expect(sockets).toHaveLength(1);
});

test('a stopped client closes its socket and hears nothing more of it', async () => {
  const { client, sockets, delays, frames } = connection();
  await settled();
  const socket = sockets[0]!;
  socket.open();
  client.stop();
  socket.receive(frame('bots.changed', { botId: 'ada', change: 'updated' }));
  socket.drop();
  await settled();
  expect(socket.closedWith).toEqual([1000, 'Client stopped']);
  expect([frames, delays]).toEqual([[], []]);
  expect(client.connection.get().status).toBe('disconnected');
});

test('what it cannot read is reported and dropped, and the connection stays', async () => {
  const { client, sockets, errors, frames } = connection();
  await settled();
  const socket = sockets[0]!;
  socket.open();
  const understood = frame('bots.changed', { botId: 'ada', change: 'updated' });
  socket.receive({ ...understood, wireVersion: 3 });
  socket.receive({ ...understood, type: 'bots.sang' });
  socket.receiveRaw('{');
  socket.receiveRaw(new ArrayBuffer(4));
  socket.receive(understood);
  const invalid = 'PROTOCOL_ERROR: Received an invalid server event.';
  expect(errors).toEqual([
    'UNSUPPORTED_WIRE_VERSION: The server sent a wire version 3 frame; this app understands 2. Update Tovrane.',
    invalid,
    invalid,
    invalid,
  ]);
  expect(frames).toEqual([understood]);
  expect(client.connection.get().status).toBe('connected');
});

test('only a valid frame goes out, and only over an open socket', async () => {
  const { client, sockets, errors } = connection();
  await settled();
  const cancel = { ...frame('bot.cancel', { botId: 'ada' }), botId: 'ada' };
  expect(client.send(cancel as never)).toBe(false);
  expect(errors).toEqual([]);
  sockets[0]!.open();
  expect(client.send({ ...cancel, more: 1 } as never)).toBe(true);
  expect(sockets[0]!.sentFrames).toEqual([cancel]);
  expect(client.send({ ...cancel, id: 'f1' } as never)).toBe(false);
  expect(errors).toEqual(['PROTOCOL_ERROR: Refused to send an invalid client event.']);
});

test('keys reach a screen only in the period of control that this window was told of', async () => {
  const { client, sockets, errors, retry } = connection();
  await settled();
  const key = Uint8Array.from([4, 1, 0, 0, 0, 0, 0, 0x61]);
  sockets[0]!.open();
  expect(client.sendScreenInput('bot42', key)).toBe(false);
  sockets[0]!.receive(seat(7, 'self'));
  expect(client.sendScreenInput('bot42', key)).toBe(true);
  expect(sockets[0]!.sent).toEqual([
    Uint8Array.from([5, ...new TextEncoder().encode('bot42'), 0, 0, 0, 0, 0, 0, 0, 7, ...key]),
  ]);
  expect(client.sendScreenInput('bot42', new Uint8Array())).toBe(false);
  expect(errors).toEqual(['PROTOCOL_ERROR: Refused to send an invalid screen input event.']);

  sockets[0]!.receive(seat(8, 'other'));
  expect(client.sendScreenInput('bot42', key)).toBe(false);
  sockets[0]!.receive(seat(9, 'self'));
  sockets[0]!.drop();
  (await retry()).open();
  expect(client.sendScreenInput('bot42', key)).toBe(false);
});

function seat(epoch: number, holder: string) {
  const lease = { observationRequired: false, mode: 'human', leaseExpiresAt: 1 };
  return frame('screen.control.state', { botId: 'bot42', epoch, holder, ...lease });
}
