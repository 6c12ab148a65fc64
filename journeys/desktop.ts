// The person's desktop around the application, as a journey uses it.
import type { DesktopEvent, MenuEntry, PersonAction } from '@tovrane/desktop/control';
import { vi } from 'vitest';

export interface Notification {
  title: string;
  body: string;
  click(): void;
}

export class Desktop {
  /** What the system browser was asked to open. */
  readonly opened: string[] = [];
  readonly notifications: Notification[] = [];
  readonly errors: string[] = [];
  /** What each folder dialog said. */
  readonly folderDialogs: string[] = [];
  menu: MenuEntry[] = [];
  #seen = 0;
  #folders: (string | null)[] = [];
  #act: (action: PersonAction) => void;

  constructor(act: (action: PersonAction) => void) {
    this.#act = act;
  }

  /** Chooses a menu item by what it reads. */
  choose(label: string): void {
    const items = this.menu.flatMap((entry) => [entry, ...(entry.submenu ?? [])]);
    const id = items.find((item) => item.label === label)?.id;
    if (id === undefined) throw new Error(`The menu has no item "${label}".`);
    this.#act({ type: 'clickMenu', id });
  }

  /** Answers the next folder dialog; null cancels it. */
  willChooseFolder(folder: string | null): void {
    this.#folders.push(folder);
  }

  /** The person turns to another application, so that no window has the focus. */
  leave(): void {
    this.#act({ type: 'leave' });
  }

  /** The next address that the system browser was asked to open, once there is one. */
  nextOpened(): Promise<string> {
    const index = this.#seen++;
    return vi.waitFor(
      () => {
        const address = this.opened[index];
        if (address === undefined) throw new Error('The system browser was not opened.');
        return address;
      },
      { timeout: 10_000 },
    );
  }

  receive(event: DesktopEvent): void {
    switch (event.type) {
      case 'menu':
        this.menu = event.menu;
        break;
      case 'openExternal':
        this.opened.push(event.url);
        break;
      case 'notification': {
        const { id, title, body } = event;
        const click = () => this.#act({ type: 'clickNotification', id });
        this.notifications.push({ title, body, click });
        break;
      }
      case 'folderDialog':
        this.folderDialogs.push(event.title);
        this.#act({ type: 'chooseFolder', id: event.id, folder: this.#folders.shift() ?? null });
        break;
      case 'errorBox':
        this.errors.push(`${event.title}\n${event.content}`);
        break;
    }
  }
}
