// The application menu. This host has no menu bar to show it in: its
// accelerators work in every window, and a test can read and choose its items.
import { acceleratorKeys } from './accelerators';
import type { Menu as MenuType, MenuClass, MenuItem, MenuItemConstructorOptions } from './api';
import { app } from './application';
import { control, type MenuEntry } from './control';
import { openContents } from './pageContents';

class HostMenu implements MenuType {
  readonly template: MenuItemConstructorOptions[];
  readonly items: MenuItem[];

  constructor(template: MenuItemConstructorOptions[]) {
    this.template = template;
    // Top-level items only, with '' for a missing id or label; the lookups below use the template
    // instead.
    this.items = template.map(({ id = '', label = '' }) => ({ id, label }));
  }
}

let applicationMenu: HostMenu | null = null;

export const Menu: MenuClass = {
  buildFromTemplate: (template) => new HostMenu(template),
  getApplicationMenu: () => applicationMenu,
  setApplicationMenu(menu) {
    applicationMenu = menu as HostMenu | null;
    // Pages hold their own copy of the keys and must be told when the menu changes.
    for (const contents of openContents) {
      contents.tell({ type: 'accelerators', keys: menuAccelerators() });
    }
    control?.tell({ type: 'menu', menu: (applicationMenu?.template ?? []).map(menuEntry) });
  },
};

// Takes the first item with that id, submenus included. An unknown id does nothing.
control?.on('clickMenu', ({ id }) =>
  menuItems()
    .find((item) => item.id === id)
    ?.click?.(),
);

export function menuAccelerators(): string[] {
  return menuItems().flatMap((item) => keysOf(item) ?? []);
}

/**
 * When two items share the same keys, the first in menu order wins.
 */
export function pressAccelerator(keys: string): void {
  const item = menuItems().find((candidate) => keysOf(candidate) === keys);
  if (item?.role === 'quit') app.quit();
  else item?.click?.();
}

/**
 * An item's own accelerator goes before the default, so { role: 'quit' } alone gets CmdOrCtrl+Q.
 */
function keysOf({ role, accelerator }: MenuItemConstructorOptions): string | undefined {
  const written = accelerator ?? (role === 'quit' ? 'CmdOrCtrl+Q' : undefined);
  return written && acceleratorKeys(written, process.platform);
}

/**
 * Depth first, each item before its submenu: File with Open and Close, then Edit, gives File,
 * Open, Close, Edit.
 */
function menuItems(items = applicationMenu?.template ?? []): MenuItemConstructorOptions[] {
  return items.flatMap((item) => [item, ...menuItems(item.submenu ?? [])]);
}

/**
 * Leaves out click, which stays in this process: clickMenu names the item by its id instead.
 */
const menuEntry = ({ id, label, role, submenu }: MenuItemConstructorOptions): MenuEntry => ({
  ...(id !== undefined && { id }),
  ...(label !== undefined && { label }),
  ...(role !== undefined && { role }),
  ...(submenu && { submenu: submenu.map(menuEntry) }),
});
