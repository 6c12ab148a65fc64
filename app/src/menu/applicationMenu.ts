// The application menu: on macOS the screen's menu bar, elsewhere each window's.
import { LocaleSchema, type Locale } from '@tovrane/shared/locale';
import type { MenuItemConstructorOptions } from 'electron';
import { LOCALE_CHANNEL } from '../ipc/channels';
import { guardedIpc, type ChannelOptions } from '../ipc/guardedIpc';
import type { MenuLabels } from './menuLabels';

interface MenuPorts {
  isMac: boolean;
  labels: MenuLabels;
  onNewBot: () => void;
  onNewWindow: () => void;
}

export function applicationMenuTemplate({
  isMac,
  labels,
  onNewBot,
  onNewWindow,
}: MenuPorts): MenuItemConstructorOptions[] {
  return [
    ...(isMac ? [{ role: 'appMenu' } as const] : []),
    {
      label: labels.file,
      submenu: [
        {
          id: 'tovrane.new-bot',
          label: labels.newBot,
          accelerator: 'CmdOrCtrl+N',
          click: () => onNewBot(),
        },
        {
          id: 'tovrane.new-window',
          label: labels.newWindow,
          accelerator: 'CmdOrCtrl+Shift+N',
          click: () => onNewWindow(),
        },
        { type: 'separator' },
        { role: isMac ? 'close' : 'quit' },
      ],
    },
    { role: 'editMenu' },
    { role: 'viewMenu' },
    { role: 'windowMenu' },
  ];
}

interface LocaleIpcOptions extends ChannelOptions {
  onLocale: (locale: Locale) => void;
}

export function registerLocaleIpc({ onLocale, ...channels }: LocaleIpcOptions): void {
  const handle = (value: unknown): boolean => {
    const locale = LocaleSchema.safeParse(value);
    if (locale.success) onLocale(locale.data);
    return locale.success;
  };
  guardedIpc(channels)(LOCALE_CHANNEL, handle, { unauthorized: false, failed: false });
}
