import type { UserSettings } from '@tovrane/shared/providers';
import { beforeEach, expect, test } from 'vitest';
import { fakeOrchestrator } from '../api/fakeOrchestrator';
import { accountSettings, systemSettingsPatch, updateAccountSettings } from './accountSettings';

const settings: UserSettings = {
  userId: 'cuser00000000000000000000',
  defaultModelId: null,
  codingModelId: null,
  language: null,
  timezone: 'Europe/Oslo',
  systemLanguage: 'en',
  systemTimezone: 'Europe/Oslo',
  updatedAt: new Date(0),
};

const device = { systemLanguage: 'en', systemTimezone: 'Europe/Oslo' } as const;

test.each([
  [settings, null],
  [{ ...settings, systemTimezone: 'Asia/Tokyo' }, { systemTimezone: 'Europe/Oslo' }],
  [{ ...settings, systemLanguage: null, systemTimezone: null }, device],
])('the orchestrator is told only what is new about the device (%#)', (known, patch) => {
  expect(systemSettingsPatch(known, device)).toEqual(patch);
});

beforeEach(() => accountSettings.set(settings));

test('a choice shows at once, and goes back when it was not saved', async () => {
  const { client } = fakeOrchestrator(() => new Response(null, { status: 500 }));
  const saving = updateAccountSettings(client, { timezone: null });
  expect(accountSettings.get()).toEqual({ ...settings, timezone: null });
  await expect(saving).rejects.toThrow('Something went wrong');
  expect(accountSettings.get()).toBe(settings);
});

test('an answer that comes after the sign-out is not kept for the next person', async () => {
  const { client } = fakeOrchestrator(() => Response.json({ settings }));
  const saving = updateAccountSettings(client, { timezone: 'Europe/Oslo' });
  accountSettings.set(null);
  await saving;
  expect(accountSettings.get()).toBeNull();
});
