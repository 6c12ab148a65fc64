/*
 * Drives createScreenInput against a fake computer that logs the messages reaching it and can be
 * made unreachable. The tests press and let go through pass, then compare the bytes that
 * releaseHeldInput and catchUp send.
 */
import { expect, test } from 'vitest';
import { createScreenInput } from './createScreenInput';
import { rfbKeyEvent, rfbPointerEvent } from './HeldInputTracker';

const KEY = { a: 0x61, b: 0x62, shift: 0xffe1 };

function sitDown() {
  const computer = { isReachable: true, received: [] as number[][], presses: 0 };
  const input = createScreenInput(
    (message) => {
      if (computer.isReachable) computer.received.push([...message]);
      return computer.isReachable;
    },
    () => (computer.presses += 1),
  );
  // Empties the log while returning it, so a bare call discards what came before and the next
  // check sees only newer messages.
  const receivedNow = () => computer.received.splice(0);
  return { computer, input, receivedNow };
}

const keyUps = (...keysyms: number[]) => keysyms.map((keysym) => [...rfbKeyEvent(false, keysym)]);

test('whoever leaves lets go of the mouse, then of the keys, the last one first', () => {
  const { input, receivedNow } = sitDown();
  // The second press of a adds nothing to the set and leaves a in first place. The order held is
  // a, shift, b, which is let go as b, shift, a.
  for (const key of [KEY.a, KEY.shift, KEY.b, KEY.a]) input.pass(rfbKeyEvent(true, key));
  input.pass(rfbPointerEvent(1, 100, 200));
  receivedNow();
  expect(input.releaseHeldInput()).toBe(true);
  // The pointer message has no buttons down but keeps the last position, 100 and 200, so letting
  // go does not move the mouse.
  expect(receivedNow()).toEqual([[5, 0, 0, 100, 0, 200], ...keyUps(KEY.b, KEY.shift, KEY.a)]);
  expect(input.releaseHeldInput()).toBe(false);
  expect(receivedNow()).toEqual([]);
});

test('what was let go already, or never arrived, is not let go again', () => {
  const { computer, input, receivedNow } = sitDown();
  input.pass(rfbKeyEvent(true, KEY.a));
  input.pass(rfbKeyEvent(false, KEY.a));
  input.pass(rfbPointerEvent(1, 5, 5));
  input.pass(rfbPointerEvent(0, 6, 6));
  computer.isReachable = false;
  // This press is not sent, so it is never noted as held and nothing is owed for it later.
  input.pass(rfbKeyEvent(true, KEY.b));
  computer.isReachable = true;
  receivedNow();
  input.releaseHeldInput();
  expect(receivedNow()).toEqual([]);
});

test('keys that were down when the connection broke are let go when it is back', () => {
  const { computer, input, receivedNow } = sitDown();
  input.pass(rfbKeyEvent(true, KEY.shift));
  receivedNow();
  computer.isReachable = false;
  // The key-up cannot go out and becomes owed. The first catchUp fails and keeps it, the second
  // sends it, and the third finds nothing left.
  input.releaseHeldInput();
  input.catchUp();
  computer.isReachable = true;
  input.catchUp();
  input.catchUp();
  expect(receivedNow()).toEqual([[4, 0, 0, 0, 0, 0, 0xff, 0xe1]]);
});

test('only what goes down on the computer is a press: a look may move the pointer', () => {
  const { computer, input } = sitDown();
  input.pass(rfbPointerEvent(0, 5, 5));
  input.pass(rfbKeyEvent(false, KEY.a));
  expect(computer.presses).toBe(0);
  input.pass(rfbPointerEvent(1, 5, 5));
  input.pass(rfbKeyEvent(true, KEY.a));
  computer.isReachable = false;
  input.pass(rfbKeyEvent(true, KEY.b));
  // The two are the mouse button and a. Moving without a button, letting a key go and the unsent b
  // do not count.
  expect(computer.presses).toBe(2);
});
