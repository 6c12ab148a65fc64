/*
 * Covers the order of two releases and the reading of a release from a health answer, the latter
 * over an injected fetch.
 */
import { expect, test } from 'vitest';
import { fetchServerVersion, isVersionOlder } from './serverVersion';

// Parts are compared as numbers: 1.9.9 is older than 1.10.0 because 9 < 10, though as text "9"
// sorts after "10". A side that isn't three plain numbers gives false.
test.each([
  ['1.9.9', '1.10.0', true],
  ['1.10.0', '1.9.9', false],
  ['2.0.0', '1.9.9', false],
  ['1.2.3', '1.2.3', false],
  ['dev', '1.2.3', false],
  ['1.2', '1.2.3', false],
  ['1.2.2', '1.2.3-beta', false],
])('release %s is older than %s: %s', (version, other, isOlder) => {
  expect(isVersionOlder(version, other)).toBe(isOlder);
});

const health = {
  status: 'ok',
  version: '1.2.3',
  edition: 'selfhosted',
  db: true,
  redis: true,
  docker: true,
  sandboxes: [],
};

test.each([
  ['its health', Response.json(health), '1.2.3'],
  ['a failure', Response.json(health, { status: 503 }), null],
  ['another page', new Response('<html>'), null],
])('the release of a server that answers with %s', async (_what, answer, version) => {
  const request: typeof fetch = async (url) =>
    url === 'https://host/crew/health' ? answer : new Response(null, { status: 404 });
  expect(await fetchServerVersion('https://host/crew/', request)).toBe(version);
});
