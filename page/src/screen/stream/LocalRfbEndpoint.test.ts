/*
 * Plays the viewer against LocalRfbEndpoint: bytes go in through send, and the answers are
 * collected from onmessage. The cases follow the handshake, then messages cut at awkward places,
 * then what closes the connection, and last the check for a picture. Answers are posted in a
 * microtask, so a test has to await before it looks at them.
 */
import { expect, test, vi } from 'vitest';
import { isFramebufferUpdate, LocalRfbEndpoint, RFB_PROTOCOL_VERSION } from './LocalRfbEndpoint';

function attachViewer(name?: string) {
  const received: number[][] = [];
  const onInput = vi.fn<(message: Uint8Array) => void>();
  const onProtocolError = vi.fn<(message: string) => void>();
  const endpoint = new LocalRfbEndpoint({
    widthPx: 1280,
    heightPx: 800,
    name,
    onInput,
    onProtocolError,
  });
  const onclose = vi.fn<(event: { code: number; reason: string }) => void>();
  Object.assign(endpoint, {
    onclose,
    onmessage: ({ data }: { data: ArrayBuffer }) => received.push([...new Uint8Array(data)]),
  });
  endpoint.start();
  const say = async (...bytes: number[]) => {
    endpoint.send(Uint8Array.from(bytes));
    // The endpoint queued its answer during send, so that microtask runs before this await
    // continues.
    await Promise.resolve();
  };
  return { endpoint, received, onInput, onProtocolError, onclose, say };
}

async function attachStreaming() {
  const viewer = attachViewer();
  // The version, the security type and the one byte of clientInit arrive together; send keeps
  // stepping until all are used up. Clearing the log afterwards hides the handshake from the
  // tests.
  await viewer.say(...RFB_PROTOCOL_VERSION, 1, 1);
  viewer.received.length = 0;
  return viewer;
}

test('the viewer is greeted, and told the size, the colours and the name of the screen', async () => {
  const { received, say, endpoint } = attachViewer('Otto’s one');
  // The greeting is still in the outbox here, since nothing has been awaited yet.
  expect(received).toEqual([]);
  endpoint.deliver(Uint8Array.of(9)); // too early for any picture
  // Five of the twelve version bytes are not enough for a step, so they are kept and only the
  // greeting comes back.
  await say(...RFB_PROTOCOL_VERSION.slice(0, 5));
  expect(received).toEqual([[...RFB_PROTOCOL_VERSION]]);
  await say(...RFB_PROTOCOL_VERSION.slice(5), 1, 1);
  expect(received.slice(1, 3)).toEqual([
    [1, 1],
    [0, 0, 0, 0],
  ]);
  // Big-endian 16-bit numbers: 5 * 256 + 0 is 1280, and 3 * 256 + 32 is 800.
  const size = [5, 0, 3, 32];
  const pixels = [32, 24, 0, 1, 0, 255, 0, 255, 0, 255, 0, 8, 16, 0, 0, 0];
  // The name has ten characters but is 12 bytes long, because the curly apostrophe takes three
  // bytes in UTF-8.
  expect(received[3]!.slice(0, 24)).toEqual([...size, ...pixels, 0, 0, 0, 12]);
  expect(new TextDecoder().decode(Uint8Array.from(received[3]!.slice(24)))).toBe('Otto’s one');
});

test('only keys and pointer leave the viewer, however its messages are cut', async () => {
  const { onInput, say } = await attachStreaming();
  const key = [4, 1, 0, 0, 0, 0, 0, 0x61];
  const pointer = [5, 1, 0, 100, 0, 200];
  // Three encodings make 4 + 4 * 3 = 16 bytes. The filling is 4, the type of a key event, so a
  // wrongly computed length would show up as false key presses.
  const encodings = [2, 0, 0, 3, ...Array.from({ length: 12 }, () => 4)];
  // The length field says 5, so the message has 8 + 5 = 13 bytes, again filled with the key type.
  const clipboard = [6, 0, 0, 0, 0, 0, 0, 5, 4, 4, 4, 4, 4];
  await say(...encodings, ...clipboard, ...key, ...pointer.slice(0, 3));
  expect(onInput).toHaveBeenCalledTimes(1);
  // Completes the pointer message and adds a picture request of 10 bytes, which is swallowed
  // without reaching onInput.
  await say(...pointer.slice(3), 3, 0, 0, 0, 0, 0, 0, 0, 0, 0);
  expect(onInput.mock.calls.map(([message]) => [...message])).toEqual([key, pointer]);
});

test.each([
  ['a security that nobody offered', [...RFB_PROTOCOL_VERSION, 2], /2.*only None/],
  ['a message that nobody knows', [...RFB_PROTOCOL_VERSION, 1, 1, 7], /message type 7$/],
])('%s ends the connection, with nothing more said', async (_, bytes, problem) => {
  const { received, onProtocolError, onclose, say } = attachViewer();
  await say(...bytes);
  expect(onProtocolError).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(problem));
  expect(onclose).toHaveBeenCalledExactlyOnceWith({ code: 1000, reason: 'viewer closed' });
  // Even the greeting is missing: all bytes came in one send, and closing emptied the outbox
  // before its microtask ran.
  expect(received).toEqual([]);
});

test('a viewer that fails over a picture is disconnected, and does not just stand still', async () => {
  const { endpoint, onclose } = await attachStreaming();
  Object.assign(endpoint, {
    onmessage() {
      throw new Error('no such encoding');
    },
  });
  // The handler throws while the outbox is drained; the endpoint catches that and closes, so
  // deliver itself does not throw.
  endpoint.deliver(Uint8Array.of(0, 0, 0, 1));
  await Promise.resolve();
  expect(onclose).toHaveBeenCalledOnce();
});

// Bytes 2 and 3 hold the number of rectangles, so 1, 0 means 256 of them. A count of zero, a chunk
// under four bytes or another type is no picture.
test.each([
  [[0, 0, 0, 1], true],
  [[0, 0, 1, 0], true],
  [[0, 0, 0, 0], false],
  [[0, 0, 1], false],
  [[2, 0, 0, 1], false],
])('%j begins with a picture: %s', (bytes, expected) => {
  expect(isFramebufferUpdate(Uint8Array.from(bytes))).toBe(expected);
});
