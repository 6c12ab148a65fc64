/*
 * Checks which addresses a provider endpoint may have, and how account settings parse when a field
 * is missing. The settings test separates a field with a default from one that is merely nullable.
 */
import { expect, test } from 'vitest';
import { ProviderEndpointSchema, UserSettingsSchema } from './providers';

test.each([
  'https://models.example:8443/v1?region=eu',
  // An empty fragment is none.
  'https://models.example/#',
])('an endpoint may be %s', (address) => {
  // `toBe` on the text shows that the address comes back as written, not rewritten by `URL`.
  expect(ProviderEndpointSchema.parse(address)).toBe(address);
});

// The rows break one rule each: scheme, user name, password, fragment, missing host and relative
// address. The last two make `URL` throw, which counts as a refusal.
test.each([
  'http://models.example/v1',
  'https://key@models.example',
  'https://:secret@models.example',
  'https://models.example/#v1',
  'https://',
  '/v1',
])('an endpoint may not be %s', (address) => {
  expect(ProviderEndpointSchema.safeParse(address).error?.issues).toMatchObject([
    { message: 'must be an absolute https:// URL with no credentials or fragment' },
  ]);
});

test('settings from an orchestrator without coding models leave the choice to each bot', () => {
  const settings = {
    userId: 'ada',
    defaultModelId: null,
    language: null,
    timezone: null,
    systemLanguage: 'nb',
    systemTimezone: 'Europe/Oslo',
    updatedAt: '2026-03-01T10:00:00Z',
  };
  // The input has no `codingModelId`, so the null comes from the schema's default.
  expect(UserSettingsSchema.parse(settings).codingModelId).toBeNull();
  // Null means that no language was chosen; a missing one is a fault.
  const { language: _language, ...withoutLanguage } = settings;
  expect(UserSettingsSchema.safeParse(withoutLanguage).success).toBe(false);
});
