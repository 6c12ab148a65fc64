import { expect, test } from 'vitest';
import { credentialsFormFromStore, credentialsFromForm } from './credentialsForm';

test('an address edited while signed out is stored alone', () => {
  const form = credentialsFormFromStore({
    status: 'configured',
    credentials: { orchestratorBaseUrl: 'https://old' },
  });
  expect(credentialsFromForm({ ...form, baseUrl: ' https://new ' })).toStrictEqual({
    orchestratorBaseUrl: 'https://new',
  });
});
