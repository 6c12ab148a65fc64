// What the signed-in person chose for their account. The orchestrator keeps it; the
// page shows each change at once and takes it back when it wasn't saved.
import type { UserSettings } from '@tovrane/shared/providers';
import type { UpdateUserSettingsBody } from '@tovrane/shared/rest';
import { useEffect } from 'react';
import type { ApiClient } from '../api/ApiClient';
import { useApiClient } from '../api/ApiClientContext';
import { getUserSettings, updateUserSettings } from '../api/settings';
import { useCrew } from '../live/CrewContext';
import { setLanguagePreference, storedLanguage, systemLanguage } from '../preferences/language';
import { keepAsking } from '../store/keepAsking';
import { createStore, useStore, useStorePart } from '../store/store';
import { defaultTimezone } from '../text/defaultTimezone';
import { useTimezone } from '../text/followCalendar';

/** Null while they aren't known. */
export const accountSettings = createStore<UserSettings | null>(null);

const runningRequests = createStore(0);

export const useAccountProfile = () => useStore(accountSettings);

/** Where new routines and tasks start, and which zone the bots read a time in. */
export const profileTimezone = (settings = accountSettings.get()): string =>
  settings?.timezone ?? defaultTimezone();

export const useAccountSettingsBusy = () => useStorePart(runningRequests, (count) => count > 0);

async function whileBusy<Value>(request: () => Promise<Value>): Promise<Value> {
  runningRequests.set(runningRequests.get() + 1);
  try {
    return await request();
  } finally {
    runningRequests.set(runningRequests.get() - 1);
  }
}

type DeviceSettings = Pick<UserSettings, 'systemLanguage' | 'systemTimezone'>;

/** What the orchestrator has to learn of this device; null when it knows. */
export function systemSettingsPatch(
  known: DeviceSettings,
  device: DeviceSettings,
): Partial<DeviceSettings> | null {
  const patch = {
    ...(known.systemLanguage !== device.systemLanguage && {
      systemLanguage: device.systemLanguage,
    }),
    ...(known.systemTimezone !== device.systemTimezone && {
      systemTimezone: device.systemTimezone,
    }),
  };
  return Object.keys(patch).length > 0 ? patch : null;
}

/** Reads them unless they are known, and tells of this device. The account's language wins over its own. */
function loadAccountSettings(client: ApiClient, signal: AbortSignal): Promise<void> {
  return whileBusy(async () => {
    if (!accountSettings.get()) {
      const settings = await getUserSettings(client, signal);
      // What the person has chosen meanwhile is newer.
      if (!signal.aborted && !accountSettings.get()) {
        accountSettings.set(settings);
        if (settings.language !== storedLanguage()) void setLanguagePreference(settings.language);
      }
    }
    const known = accountSettings.get();
    const device = { systemLanguage: systemLanguage(), systemTimezone: defaultTimezone() };
    const patch = known && systemSettingsPatch(known, device);
    if (!patch || signal.aborted) return;
    const updated = await updateUserSettings(client, patch);
    if (!signal.aborted) accountSettings.set(updated);
  });
}

export function updateAccountSettings(
  client: ApiClient,
  patch: UpdateUserSettingsBody,
): Promise<void> {
  const before = accountSettings.get();
  // An answer that arrives after the person signed out must not leave their choices to the next one.
  const settle = (settings: UserSettings | null) => {
    if (!before || accountSettings.get()) accountSettings.set(settings);
  };
  return whileBusy(async () => {
    if (before) accountSettings.set({ ...before, ...patch });
    try {
      settle(await updateUserSettings(client, patch));
    } catch (error) {
      settle(before);
      throw error;
    }
  });
}

/** Reads the settings unless they are known: whoever looks at them need not wait for the room to ask again. */
export function useReadAccountSettings(): void {
  const client = useApiClient();
  useEffect(() => {
    if (accountSettings.get()) return undefined;
    const view = new AbortController();
    loadAccountSettings(client, view.signal).catch(() => {});
    return () => view.abort();
  }, [client]);
}

/**
 * Holds the settings while somebody is signed in, and tells the orchestrator when the device is
 * taken to another time zone. One view uses it. Until both have worked, everything else does, and
 * each choice tells for itself when it can't be saved.
 */
export function useAccountSettings(): void {
  const client = useApiClient();
  const { askAgain } = useCrew();
  const timezone = useTimezone();
  useEffect(() => {
    const view = new AbortController();
    const load = () => loadAccountSettings(client, view.signal);
    void keepAsking(load, askAgain, view.signal);
    return () => view.abort();
    // Another time zone is a reason to ask again.
    // oxlint-disable-next-line react/exhaustive-effect-dependencies
  }, [client, askAgain, timezone]);
  useEffect(() => () => accountSettings.set(null), []);
}
