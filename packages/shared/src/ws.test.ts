/*
 * Checks which frames the two directions of the socket admit. Server frames go through
 * `parseServerFrame`, whose result also tells the wire version and the reason of a refusal; client
 * frames go straight to their schema. Most cases start from one valid frame and change a single
 * thing, so a refusal points to that change.
 */
import { describe, expect, test } from 'vitest';
import { ClientFrameSchema, parseServerFrame } from './ws';

const status = {
  id: '7b0f7a0a-4d7a-4a57-9d0a-0d3c7f6f9a11',
  type: 'bot.status',
  botId: 'scout',
  ts: 1_772_359_200_000,
  payload: { botId: 'scout', status: 'THINKING' },
};

/**
 * Keeps the valid id, bot and time of `status` and replaces only the type and the payload.
 */
function frame(type: string, payload: unknown) {
  return { ...status, type, payload };
}

// Unknown fields are dropped both in the envelope and in the payload. The version is told beside
// the frame and is not part of it.
test('a frame is read without the fields we do not know', () => {
  const newer = { ...status, wireVersion: 2, more: 1, payload: { ...status.payload, more: 1 } };
  expect(parseServerFrame(newer)).toStrictEqual({ ok: true, frame: status, wireVersion: 2 });
});

// A version that is not a whole number from 0 up does not spoil the frame, and the text "2" is not
// converted.
test.each([undefined, null, true, '2', -1, 1.5])('wire version %j counts as 0', (wireVersion) => {
  expect(parseServerFrame({ ...status, wireVersion })).toMatchObject({ ok: true, wireVersion: 0 });
});

// This value lacks every other field, so it would be malformed too; the answer shows which check
// comes first.
test('a newer wire version is refused before anything else is looked at', () => {
  expect(parseServerFrame({ wireVersion: 3 })).toEqual({
    ok: false,
    reason: 'unsupported-version',
    wireVersion: 3,
    supported: 2,
  });
});

describe('malformed', () => {
  // Lacks `messageIds` on purpose: the cases add 0 or 51 of them, just outside the allowed 1 to
  // 50.
  const settled = { botId: 'scout', threadId: 't', runId: 'r', outcome: 'completed', reply: null };

  test.each([
    ['text', 'bot.status'],
    ['null', null],
    ['a list', [status]],
    ['an unknown type', frame('bot.sang', {})],
    ["a type of JavaScript's own", frame('constructor', {})],
    ['an id that is no UUID', { ...status, id: 'f1' }],
    ['a fraction of a millisecond', { ...status, ts: 0.5 }],
    ["another type's payload", { ...status, type: 'run.started' }],
    ['a run that answered nothing', frame('run.settled', { ...settled, messageIds: [] })],
    [
      'a run that answered 51',
      frame('run.settled', { ...settled, messageIds: Array(51).fill('m1') }),
    ],
    ['deleted: false', frame('task.changed', { taskId: 't1', deleted: false })],
    ['cleared: false', frame('message.deleted', { botId: 'b', messageIds: [], cleared: false })],
  ])('%s', (_name, value) => {
    expect(parseServerFrame(value)).toEqual({ ok: false, reason: 'malformed' });
  });

  test('a detail nested so deep that it overflows the stack', () => {
    // `JSON.parse` copes with this depth, while checking `detail` against its schema does not.
    const detail = JSON.parse('['.repeat(100_000) + ']'.repeat(100_000));
    expect(parseServerFrame(frame('error', { code: 'X', message: '', detail }))).toEqual({
      ok: false,
      reason: 'malformed',
    });
  });
});

const seat = { botId: 'scout', epoch: 3, observationRequired: false };

// An agent's seat has no holder, and a person's seat must say when the lease expires.
test.each([
  [{ ...seat, mode: 'agent', holder: null }, true],
  [{ ...seat, mode: 'agent', holder: 'self' }, false],
  [{ ...seat, mode: 'draining', holder: 'other', drainDeadline: 1 }, true],
  [{ ...seat, mode: 'human', holder: 'self', leaseExpiresAt: 1 }, true],
  [{ ...seat, mode: 'human', holder: 'self' }, false],
])('control of a screen may be %j: %j', (payload, ok) => {
  expect(parseServerFrame(frame('screen.control.state', payload))).toMatchObject({ ok });
});

// The last case is a valid server frame, which a page may not send. The one with `always` fails
// because that payload refuses unknown fields.
test.each([
  ['screen.control', { action: 'take', botId: 'scout' }, true],
  // Without its epoch a late release would end the next person's control.
  ['screen.control', { action: 'release', botId: 'scout' }, false],
  ['screen.control', { action: 'grab', botId: 'scout', epoch: 3 }, false],
  ['approval.respond', { toolCallId: 'c1', approved: true }, true],
  ['approval.respond', { toolCallId: 'c1', approved: true, always: true }, false],
  ['bot.status', status.payload, false],
])('a page may send %s with %j: %j', (type, payload, admitted) => {
  expect(ClientFrameSchema.safeParse(frame(type, payload)).success).toBe(admitted);
});
