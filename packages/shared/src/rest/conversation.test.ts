/*
 * Checks the edges of the chat, voice and call schemas with small literal objects. Refusals go
 * through `safeParse`, which returns the failure as a value to compare; where the parsed result
 * matters, `parse` returns it or throws. The call cases share constants, which are spread into new
 * objects and not changed.
 */
import { expect, test } from 'vitest';
import { StartCallResponseSchema, UpdateCallBodySchema } from './calls';
import {
  ChatHydrationSchema,
  ChatQuerySchema,
  DeleteMessagesQuerySchema,
  SendMessageBodySchema,
} from './chat';
import { VoiceOptionSchema } from './voice';

// Nineteen digits is the longest offset the pattern takes. It stays a string because a number
// could not hold that many digits exactly.
test.each(['-1', '0', '9'.repeat(19)])('a run can be joined after the event %s', (offset) => {
  expect(ChatQuerySchema.parse({ runId: 'r1', offset })).toEqual({ runId: 'r1', offset });
});

// Both members of the union are strict, so a query with `runId` and `threadId` fails each on the
// other's key.
test.each([
  { runId: 'r1', offset: '00' },
  { runId: 'r1', offset: '-2' },
  { runId: 'r1', offset: '1'.repeat(20) },
  { runId: 'r1', threadId: 't1' },
  { threadId: 't1', limit: '0' },
  { threadId: 't1', limit: '501' },
  {},
])('the chat refuses the query %o', (query) => {
  expect(ChatQuerySchema.safeParse(query).success).toBe(false);
});

test('a page of history is asked for by number', () => {
  expect(ChatQuerySchema.parse({ threadId: 't1', limit: '500' })).toEqual({
    threadId: 't1',
    limit: 500,
  });
});

// Without a cursor, a truncated page could not be followed by a request for the one before it.
test.each([
  [undefined, true],
  [{ truncated: false }, true],
  [{ truncated: true, cursor: 'c1' }, true],
  [{ truncated: true }, false],
])('a history with the page %o is read: %s', (page, read) => {
  const history = { messages: [], activeRun: null, interrupts: null, page };
  expect(ChatHydrationSchema.safeParse(history).success).toBe(read);
});

// An `undefined` message means that the body was accepted, since a successful parse has no
// `error`.
test.each([
  [{ content: ' \n' }, 'a message needs text or at least one attachment'],
  [{ attachmentIds: [] }, 'a message needs text or at least one attachment'],
  [{ content: ' ', attachmentIds: ['a1'] }, undefined],
  [{ content: 'Hello' }, undefined],
])('the message %o: %s', (body, message) => {
  expect(SendMessageBodySchema.safeParse(body).error?.issues[0]?.message).toBe(message);
});

// The text 'false' must be read as a word: plain truthiness would make it true.
test.each([
  [{}, false],
  [{ forget: 'false' }, false],
  [{ forget: 'true' }, true],
])('deleting with %o makes the bot forget: %s', (query, forget) => {
  expect(DeleteMessagesQuerySchema.parse(query)).toEqual({ forget });
});

test('a voice is sampled over https only', () => {
  const voice = { id: 'v1', name: 'Alma' };
  const samples = ['https://voices.example/v1.mp3', 'http://voices.example/v1.mp3'];
  expect(
    samples.map((previewUrl) => VoiceOptionSchema.safeParse({ ...voice, previewUrl }).success),
  ).toEqual([true, false]);
});

const signedUrl = 'wss://voices.example/call';
const overrides = { prompt: 'Be Ida', firstMessage: 'Hi', voiceId: 'v1', maxDurationSeconds: 600 };
const session = {
  session_id: 's1',
  livekit_url: signedUrl,
  token: 't',
  expires_at: 'soon',
  max_duration_seconds: 600,
  transport: 'livekit',
};

// The older form needs both halves, so `signedUrl` alone fails the refinement.
test.each([
  [{ line: { provider: 'elevenlabs', signedUrl, overrides } }, true],
  [{ line: { provider: 'fish', session } }, true],
  [{ signedUrl, overrides }, true],
  [{ signedUrl }, false],
  [
    { line: { provider: 'fish', session: { ...session, livekit_url: 'https://a.example' } } },
    false,
  ],
])('%#: whether a call can begin on its line', (answer, can) => {
  expect(StartCallResponseSchema.safeParse({ callId: 'c1', ...answer }).success).toBe(can);
});

// `ended` takes only the literal true, so false fails on the field, while an empty body fails the
// refinement.
test('a call is changed by ending it or naming its conversation', () => {
  const bodies = [{ ended: true }, { conversationId: 'x' }, { ended: false }, {}];
  expect(bodies.map((body) => UpdateCallBodySchema.safeParse(body).success)).toEqual([
    true,
    true,
    false,
    false,
  ]);
});
