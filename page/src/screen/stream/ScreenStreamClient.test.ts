/*
 * Drives startScreenStreamClient with a fake clock, fake sockets and a grant that each test can
 * replace, so retries and renewals need neither a network nor real waiting. openStream starts a
 * client and collects its sockets, pictures and endings. A test then speaks as the server through
 * a FakeSocket, moves the clock on and looks at what was collected.
 */
import type { ScreenGrantResponse } from '@tovrane/shared/screen-stream';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { apiFailureForStatus, ApiRequestError } from '../../api/apiFailure';
import { type ScreenStreamEnding, startScreenStreamClient } from './ScreenStreamClient';
import { screenStreamUrl } from './screenStreamUrl';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** The server's end of a stream. */
class FakeSocket extends EventTarget {
  binaryType = '';
  /**
   * Uses the numbers of a real WebSocket: 0 while connecting, 1 when open, 3 when closed.
   */
  readyState = 0;
  readonly sent: unknown[] = [];
  readonly url: URL;
  constructor(url: string) {
    super();
    this.url = new URL(url);
  }
  /**
   * Parses what is sent, so tests compare objects; text that is not JSON would throw here.
   */
  send = (text: string) => void this.sent.push(JSON.parse(text));
  /**
   * The close event is dispatched before this call returns, whereas a real socket reports it
   * later.
   */
  close = () => this.end(1000, 'viewer closed');
  open() {
    this.readyState = 1;
    this.dispatchEvent(new Event('open'));
  }
  /**
   * A buffer is passed on as binary data, and everything else becomes JSON text.
   */
  say = (data: unknown) =>
    this.dispatchEvent(
      new MessageEvent('message', {
        data: data instanceof ArrayBuffer ? data : JSON.stringify(data),
      }),
    );
  end(code: number, reason = '') {
    this.readyState = 3;
    this.dispatchEvent(Object.assign(new Event('close'), { code, reason }));
  }
}

const GRANT: ScreenGrantResponse = {
  endpoint: { kind: 'orchestrator' },
  ticket: 'once',
  expiresAt: '2026-01-01T00:00:00Z',
};

async function openStream(
  grant: () => Promise<ScreenGrantResponse> = async () => GRANT,
  address = 'http://home.test:3000',
) {
  const sockets: FakeSocket[] = [];
  const endings: ScreenStreamEnding[] = [];
  const received: number[][] = [];
  // Wrapped in a mock so that tests can count how often a grant was asked for.
  const granted = vi.fn<typeof grant>(grant);
  const onRestart = vi.fn<() => void>();
  const client = startScreenStreamClient({
    botId: 'bot',
    quality: 3,
    grant: granted,
    orchestratorBaseUrl: async () => address,
    onRfb: (bytes) => received.push([...bytes]),
    onRestart,
    onEnded: (ending) => endings.push(ending),
    webSocketFactory(url) {
      const socket = new FakeSocket(url);
      sockets.push(socket);
      return socket as unknown as WebSocket;
    },
  });
  // Advancing by zero lets the promises for grant and address settle, so with the default
  // arguments the first socket exists when this returns.
  await vi.advanceTimersByTimeAsync(0);
  return { client, sockets, endings, received, granted, onRestart };
}

// The ticket a&b must be escaped as a%26b, or its second half would be read as another parameter.
// The path, query and fragment of the base address are dropped.
test.each([
  ['https://home.test/base?a=1#b', 'wss://home.test/ws/screen?ticket=a%26b&quality=9'],
  ['http://home.test:3000', 'ws://home.test:3000/ws/screen?ticket=a%26b&quality=9'],
])('an orchestrator at %s streams at %s', (address, expected) => {
  expect(screenStreamUrl({ kind: 'orchestrator' }, address, 'a&b', 9)).toBe(expected);
});

// The old ticket is replaced where it stands, the region stays, and the quality is added at the
// end.
test('a direct stream keeps its own path and query', () => {
  const url = 'wss://edge.test/s/7?region=eu&ticket=old';
  expect(screenStreamUrl({ kind: 'direct', url }, undefined, 'new', 3)).toBe(
    'wss://edge.test/s/7?region=eu&ticket=new&quality=3',
  );
});

test('pictures are handed on, marks are acknowledged, and nonsense is ignored', async () => {
  const { sockets, received } = await openStream();
  const [socket] = sockets;
  socket!.open();
  socket!.say(Uint8Array.of(0, 0, 0, 1).buffer);
  // Of these two marks only 7 is acknowledged. Neither the 0 nor the later mark with an extra
  // field gets an answer.
  for (const seq of [7, 0]) socket!.say({ t: 'mark', seq });
  socket!.say({ t: 'mark', seq: 8, more: true });
  expect(received).toEqual([[0, 0, 0, 1]]);
  expect(socket!.sent).toEqual([{ t: 'ack', seq: 7 }]);
});

test('a quality that was chosen while connecting is told as soon as the stream is open', async () => {
  const { client, sockets } = await openStream();
  const [socket] = sockets;
  client.setQuality(9);
  socket!.open();
  client.setQuality(9);
  // The address was fixed when the socket was made and still says 3, so the 9 has to follow as a
  // message. Choosing 9 a second time sends nothing more.
  expect(socket!.url.searchParams.get('quality')).toBe('3');
  expect(socket!.sent).toEqual([{ t: 'quality', quality: 9 }]);
});

/**
 * Without a status this makes the failure that the row about the network uses.
 */
const refused = (status?: number) => async () => {
  throw new ApiRequestError(apiFailureForStatus(status));
};

// Four tries are the first one and three more. A 404 ends the stream after a single try.
test.each([
  ['a computer that does not run', refused(409), 4, { kind: 'not-running' }],
  ['a bot that is gone', refused(404), 1, { kind: 'lost' }],
  [
    'a network that is down',
    refused(),
    4,
    { kind: 'lost', message: 'The display could not be opened.' },
  ],
])('%s ends the stream after the tries that make sense', async (_, grant, tries, ending) => {
  const { endings, granted } = await openStream(grant);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(granted).toHaveBeenCalledTimes(tries);
  // Only the fields named in the row are compared, so an ending may carry others too.
  expect(endings).toEqual([expect.objectContaining(ending)]);
});

test.each([
  ['after it has lasted begins anew at once', 45_000, [2, 2, 2], 0],
  ['too soon has to wait', 10_000, [1, 1, 2], 1],
])('a stream that is renewed %s', async (_, openFor, expected, restarts) => {
  const { sockets, onRestart } = await openStream();
  sockets[0]!.open();
  await vi.advanceTimersByTimeAsync(openFor);
  sockets[0]!.end(1000, 'renew screen grant');
  const opened: number[] = [];
  // The pauses add up to 0, 249 and 250 ms after the end. The stream that lasted 45 seconds has
  // its second socket at the first look, while the one of 10 seconds gets it only at 250 ms.
  for (const pause of [0, 249, 1]) {
    await vi.advanceTimersByTimeAsync(pause);
    opened.push(sockets.length);
  }
  expect(opened).toEqual(expected);
  // Beginning anew at once is not reported as a restart; only the renewal that had to wait is.
  expect(onRestart).toHaveBeenCalledTimes(restarts);
});

test('an address that leads nowhere is tried again, and then told', async () => {
  const { endings, sockets } = await openStream(undefined, 'ftp://home.test');
  await vi.advanceTimersByTimeAsync(60_000);
  // No socket is ever made for an ftp address, yet the stream still ends as lost with a message.
  expect(sockets).toEqual([]);
  expect(endings).toEqual([{ kind: 'lost', message: 'The display could not be opened.' }]);
});

test('what the server says before it closes decides whether another try makes sense', async () => {
  const { sockets, endings } = await openStream();
  sockets[0]!.open();
  sockets[0]!.say({ t: 'error', code: 'SCREEN_NOT_RUNNING', message: 'Asleep.' });
  sockets[0]!.end(1000);
  // The first error allows another try, which comes within 250 ms.
  await vi.advanceTimersByTimeAsync(250);
  sockets[1]!.open();
  sockets[1]!.say({ t: 'error', code: 'SCREEN_STREAM_LOST', message: 'The cable is out.' });
  sockets[1]!.end(1011);
  await vi.advanceTimersByTimeAsync(60_000);
  // Still two after a minute, so SCREEN_STREAM_LOST led to no third try, and the ending carries
  // the server's own words.
  expect(sockets).toHaveLength(2);
  expect(endings).toEqual([{ kind: 'lost', message: 'The cable is out.' }]);
});

test('a viewer that closes while the grant is on its way opens nothing', async () => {
  const slow = async () => {
    await new Promise((resolve) => setTimeout(resolve, 500));
    return GRANT;
  };
  const { client, sockets, endings } = await openStream(slow);
  // The grant needs 500 ms and none have passed, so it arrives after the close. The viewer's own
  // close is not reported as an ending either.
  client.close();
  await vi.advanceTimersByTimeAsync(60_000);
  expect([...sockets, ...endings]).toEqual([]);
});
