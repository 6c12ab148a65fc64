import type { AppearanceMode } from '@tovrane/shared/bridge';
import { useLayoutEffect } from 'react';
import { setAppTheme } from '../bridge/bridgeClients';
import { useStore } from '../store/store';
import { createPreference } from './createPreference';

function normalizeTheme(text: string | null): AppearanceMode {
  return text === 'dark' || text === 'light' ? text : 'system';
}

const theme = createPreference({
  key: 'tovrane.appearance.theme',
  parse: normalizeTheme,
  format: (choice) => choice,
});

export const setThemePreference = theme.set;

export const useThemePreference = (): AppearanceMode => useStore(theme);

export function applyTheme(choice: AppearanceMode, systemPrefersDark: boolean): void {
  const isDark = choice === 'dark' || (choice === 'system' && systemPrefersDark);
  const { classList, dataset } = document.documentElement;
  classList.toggle('dark', isDark);
  classList.toggle('light', !isDark);
  dataset.theme = isDark ? 'tovrane-dark' : 'tovrane';
}

const systemScheme = () => window.matchMedia('(prefers-color-scheme: dark)');

/** Called before anything is drawn, so that no window opens with a flash of the other theme. */
export function applyStoredTheme(): void {
  applyTheme(theme.get(), systemScheme().matches);
}

/** Keeps the page and the native parts in the chosen theme. One view uses it, at the root. */
export function useThemeSync(): void {
  const choice = useThemePreference();

  useLayoutEffect(() => {
    const scheme = systemScheme();
    const apply = () => applyTheme(choice, scheme.matches);
    apply();
    setAppTheme(choice);
    scheme.addEventListener('change', apply);
    return () => scheme.removeEventListener('change', apply);
  }, [choice]);

  useLayoutEffect(() => theme.followOtherWindows(), []);
}
