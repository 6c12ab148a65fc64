/*
 * Checks which screen grants and which server messages the stream schemas admit. Grant rows lay a
 * change over one valid grant, while message rows are parsed whole.
 */
import { expect, test } from 'vitest';
import { ScreenGrantResponseSchema, ScreenStreamServerMessageSchema } from './screen-stream';

const grant = {
  endpoint: { kind: 'orchestrator' },
  ticket: 't1',
  expiresAt: '2026-03-01T10:00:00.000Z',
};

// The spread is shallow, so a row's endpoint replaces the whole base endpoint. The "+01:00" time
// fails because z.iso.datetime() takes only "Z" unless offsets are allowed.
test.each([
  [{}, true],
  [{ endpoint: { kind: 'direct', url: 'wss://screens.example/s/1' } }, true],
  [{ endpoint: { kind: 'direct', url: 'ws://screens.example/s/1' } }, false],
  [{ endpoint: { kind: 'direct', url: 'https://screens.example/s/1' } }, false],
  [{ endpoint: { kind: 'orchestrator', url: 'wss://screens.example' } }, false],
  [{ expiresAt: '2026-03-01T11:00:00.000+01:00' }, false],
  [{ reusable: true }, false],
])('a grant with %j is admitted: %j', (change, admitted) => {
  expect(ScreenGrantResponseSchema.safeParse({ ...grant, ...change }).success).toBe(admitted);
});

// The "ack" is well formed, but it belongs to the client's union.
test.each([
  [{ t: 'mark', seq: 1 }, true],
  [{ t: 'mark', seq: 0 }, false],
  [{ t: 'mark', seq: 1, more: true }, false],
  [{ t: 'error', code: 'SCREEN_NOT_RUNNING', message: 'Asleep' }, true],
  [{ t: 'error', code: 'OTHER', message: 'Asleep' }, false],
  [{ t: 'ack', seq: 1 }, false],
])('the stream may carry %j: %j', (message, admitted) => {
  expect(ScreenStreamServerMessageSchema.safeParse(message).success).toBe(admitted);
});
