/*
 * Drives ApiClient against a fake orchestrator whose handler supplies each answer. The tests
 * follow a call along its way: credentials and address, the request as sent, the status and body
 * that come back, the session flag, and the reading of files. Failures are compared as ApiFailure
 * records, mostly by their code.
 */
import { API_ROUTES, ATTACHMENT_MAX_BYTES } from '@tovrane/shared/rest';
import { describe, expect, test } from 'vitest';
import { ApiClient } from './ApiClient';
import { apiFailureForStatus, toApiFailure } from './apiFailure';
import { fakeOrchestrator } from './fakeOrchestrator';

const { bots, attachmentDownload, settings } = API_ROUTES;
const toAttachment = { params: { id: 'a1' } };

/**
 * A call that succeeds fails the test: unreachable throws in the first handler, which the second
 * one beside it doesn't catch. Beware that toApiFailure turns any error that is no ApiRequestError
 * into NETWORK.
 */
const failureOf = (call: Promise<unknown>) =>
  call.then(() => expect.unreachable('The call succeeded.'), toApiFailure);

test('a call carries the token and its body to the route under the server’s own path', async () => {
  const { client, requests } = fakeOrchestrator(() => Response.json({ unreadCount: 3 }));
  // The slash in the id has to arrive as %2F, or the path would gain a segment and name another
  // route.
  const options = { params: { id: 'a/b' }, body: { unread: true } };
  expect(await client.request(bots.markRead, options)).toEqual({ unreadCount: 3 });
  const [request] = requests;
  expect(request).toMatchObject({
    method: 'POST',
    url: 'https://home.test/orch/api/v1/bots/a%2Fb/read',
    cache: 'no-store',
  });
  // Compared as a whole, so an extra header would fail here; without an idempotencyKey, none is
  // sent.
  expect(Object.fromEntries(request!.headers)).toEqual({
    accept: 'application/json',
    authorization: 'Bearer secret',
    'content-type': 'application/json',
  });
  expect(await request!.json()).toEqual({ unread: true });
});

// Blanks alone are trimmed to nothing and count as a missing sign-in, even with a token present.
test.each([
  ['  ', 'This app is not signed in yet. Sign in from Settings → General.'],
  ['not an address', 'The server address in Settings → General is not valid.'],
  ['localhost:3000', 'The server address must start with http:// or https://.'],
])('nothing is sent to the address "%s"', async (orchestratorBaseUrl, message) => {
  const { client, requests } = fakeOrchestrator(() => Response.json([]), {
    orchestratorBaseUrl,
    orchestratorToken: 'secret',
  });
  expect(await failureOf(client.request(bots.list))).toMatchObject({
    code: 'CONFIGURATION',
    message,
  });
  expect(requests).toEqual([]);
});

test('credentials that cannot be read are told apart from missing ones', async () => {
  const client = new ApiClient({ credentialsProvider: () => Promise.reject(new Error('locked')) });
  expect((await failureOf(client.request(bots.list))).message).toBe(
    'This app could not read its saved sign-in. Sign in again from Settings → General.',
  );
});

const misconfigured = (message: string) =>
  JSON.stringify({ statusCode: 503, code: 'SERVER_MISCONFIGURED', message });

// Only a 503 has its body looked at: COMPUTER_BUSY with a 409 stays a plain CONFLICT. A 503 whose
// body names no known cause, or whose message is blank, has no entry by status and ends as
// UNKNOWN. The body is kept as the detail in each case.
test.each([
  [400, '', 'INVALID_REQUEST'],
  [403, '', 'UNAUTHORIZED'],
  [409, '{"code":"COMPUTER_BUSY"}', 'CONFLICT'],
  [429, '', 'UNKNOWN'],
  [503, '{"code":"SANDBOX_CAPACITY"}', 'SANDBOX_CAPACITY'],
  [503, misconfigured(' Set the key. '), 'SERVER_MISCONFIGURED'],
  [503, misconfigured('  '), 'UNKNOWN'],
  [503, '<html>', 'UNKNOWN'],
  [503, 'null', 'UNKNOWN'],
  [507, '', 'STORAGE_FULL'],
])('the status %d with the body %j is a failure %s', async (status, body, code) => {
  const { client } = fakeOrchestrator(() => new Response(body, { status }));
  expect(await failureOf(client.request(bots.list))).toMatchObject({ code, detail: body });
});

// Blanks around the message are kept; they matter only for deciding whether there is a message at
// all.
test('what the server says of its own configuration is shown as it stands', () => {
  expect(apiFailureForStatus(503, misconfigured(' Set the key. ')).message).toBe(' Set the key. ');
});

const readSettings = (answer: Response) =>
  failureOf(fakeOrchestrator(() => answer).client.request(settings.get));

test('an answer that does not fit the contract is refused', async () => {
  expect(await readSettings(new Response('<html>'))).toMatchObject({
    code: 'CONTRACT',
    detail: 'response body was not JSON',
  });
  // Valid JSON this time, so it is the schema that refuses it, and its message naming the lacking
  // field becomes the detail.
  expect(await readSettings(Response.json({ settings: {} }))).toMatchObject({
    code: 'CONTRACT',
    detail: expect.stringContaining('userId'),
  });
});

// The route's contract has no answer schema, so request returns before it reads the body and the
// HTML is never parsed.
test('an answer that nobody reads may be anything', async () => {
  const { client } = fakeOrchestrator(() => new Response('<html>'));
  expect(await client.request(bots.remove, { params: { id: 'b1' } })).toBeUndefined();
});

// Requests are numbered as they start. Number 2 answers first and is noted as the latest heard;
// the 401 of number 1 then comes back to its caller, but since 1 < 2 it leaves hasSessionEnded
// alone.
test('whoever has signed in again is not told that the session before has ended', async () => {
  const answers: ((response: Response) => void)[] = [];
  const { client } = fakeOrchestrator(() => new Promise((resolve) => answers.push(resolve)));
  const [late, current] = [client.fetch('https://home.test'), client.fetch('https://home.test')];
  answers[1]!(new Response());
  await current;
  answers[0]!(new Response('', { status: 401 }));
  await late;
  expect(client.hasSessionEnded.get()).toBe(false);
});

/**
 * The status is 200 and only reading the body fails, so the error appears after the fetch itself
 * has succeeded.
 */
const breakingOff = (error: Error) =>
  new Response(new ReadableStream({ start: (stream) => stream.error(error) }));

describe.each([
  ['before', (error: Error) => Promise.reject<Response>(error)],
  ['during', breakingOff],
])('a call that ends %s its answer', (_, answer) => {
  const calls = (error: Error) => {
    const { client } = fakeOrchestrator(() => answer(error));
    return [client.request(bots.list), client.download(attachmentDownload, toAttachment)];
  };

  test('has failed when the connection broke', async () => {
    const failures = await Promise.all(calls(new TypeError('terminated')).map(failureOf));
    expect(failures.map(({ code }) => code)).toEqual(['NETWORK', 'NETWORK']);
  });

  // The very same error has to come through unwrapped, so that callers can tell their own stop
  // from a failure by its name, AbortError.
  test('has not failed when its caller stopped it', async () => {
    const stopped = new DOMException('Stopped.', 'AbortError');
    const results = await Promise.allSettled(calls(stopped));
    expect(results).toEqual([
      { status: 'rejected', reason: stopped },
      { status: 'rejected', reason: stopped },
    ]);
  });
});

const download = (answer: Response) =>
  fakeOrchestrator(() => answer).client.download(attachmentDownload, toAttachment);

/**
 * The body is empty and only the header claims a size, so the refusal can't come from counting
 * bytes.
 */
const announcing = (length: number) =>
  new Response('', { headers: { 'content-length': `${length}` } });

describe('a file', () => {
  test('comes with its type', async () => {
    const file = await download(new Response('a,b', { headers: { 'content-type': 'text/csv' } }));
    expect([file.type, await file.text()]).toEqual(['text/csv', 'a,b']);
  });

  test('may be announced up to the ceiling', async () => {
    await download(announcing(ATTACHMENT_MAX_BYTES));
    const tooLarge = announcing(ATTACHMENT_MAX_BYTES + 1);
    expect(await failureOf(download(tooLarge))).toMatchObject({
      code: 'TOO_LARGE',
      detail: '26214401 bytes exceeds the 26214400 byte ceiling',
    });
  });

  // No length is announced here, so the bytes must be counted as they come: two chunks of 13107200
  // fill the ceiling exactly and a third goes past it. Cancelling matters because the stream would
  // never end by itself.
  test('without end is stopped while it streams', async () => {
    let isCancelled = false;
    const endless = new ReadableStream({
      pull: (stream) => stream.enqueue(new Uint8Array(ATTACHMENT_MAX_BYTES / 2)),
      cancel: () => void (isCancelled = true),
    });
    expect((await failureOf(download(new Response(endless)))).code).toBe('TOO_LARGE');
    expect(isCancelled).toBe(true);
  });
});
