import { expect, test } from 'vitest';
import { credentialsFormFromStore, credentialsFromForm, withAddress } from './credentialsForm';

test.each([
  ['https://home.test/crew', 't'],
  [' https://HOME.test:443 ', 't'],
  ['http://home.test', undefined],
  ['https://home.test:8443', undefined],
  ['https://home.test.example', undefined],
  ['https://home.test@example.org', undefined],
  ['home.test', undefined],
])('a session of https://home.test is sent to %s: %s', (typed, orchestratorToken) => {
  const stored = credentialsFormFromStore({
    status: 'configured',
    credentials: { orchestratorBaseUrl: 'https://home.test', orchestratorToken: 't' },
  });
  expect(credentialsFromForm(withAddress(stored, typed))).toStrictEqual({
    orchestratorBaseUrl: typed.trim(),
    ...(orchestratorToken && { orchestratorToken }),
  });
});
