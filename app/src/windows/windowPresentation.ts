// How a window looks before and around its page.
import type { AppearanceMode } from '@tovrane/shared/bridge';

const APPEARANCE_MODES: readonly unknown[] = ['system', 'light', 'dark'];

export function isAppearanceMode(value: unknown): value is AppearanceMode {
  return APPEARANCE_MODES.includes(value);
}

/** The page's own background, so that a window doesn't flash before it is drawn. */
export function windowBackgroundColor(dark: boolean): string {
  return dark ? '#0b0e23' : '#f5f4fa';
}
