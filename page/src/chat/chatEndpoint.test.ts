import { expect, test } from 'vitest';
import { resolveChatEndpoint } from './chatEndpoint';

const resolve = (orchestratorBaseUrl: string) =>
  resolveChatEndpoint({ orchestratorBaseUrl, orchestratorToken: ' secret ' }, 'a/b');

test('keeps the path of an orchestrator that has one', () => {
  expect(resolve('https://tovrane.test').url).toBe('https://tovrane.test/api/v1/bots/a%2Fb/chat');
  expect(resolve('https://tovrane.test/orch/')).toEqual({
    url: 'https://tovrane.test/orch/api/v1/bots/a%2Fb/chat',
    headers: { Authorization: 'Bearer secret', 'x-tovrane-wire-version': '2' },
  });
});

test.each([
  ['ftp://tovrane.test', 'The orchestrator URL must use HTTP or HTTPS.'],
  ['tovrane.test', 'The orchestrator URL is not valid.'],
  [' ', 'Orchestrator credentials are not configured.'],
])('refuses the address "%s"', (address, message) => {
  expect(() => resolve(address)).toThrow(message);
});
