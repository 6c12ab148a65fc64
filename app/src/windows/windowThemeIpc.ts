import type { AppearanceMode } from '@tovrane/shared/bridge';
import { WINDOW_THEME_CHANNEL } from '../ipc/channels';
import { guardedIpc, type ChannelOptions } from '../ipc/guardedIpc';
import { isAppearanceMode } from './windowPresentation';

interface ThemeOptions extends ChannelOptions {
  onTheme: (mode: AppearanceMode) => void;
}

export function registerThemeIpc({ onTheme, ...channels }: ThemeOptions): void {
  const handle = (value: unknown): boolean => {
    if (!isAppearanceMode(value)) return false;
    onTheme(value);
    return true;
  };
  guardedIpc(channels)(WINDOW_THEME_CHANNEL, handle, { unauthorized: false, failed: false });
}
