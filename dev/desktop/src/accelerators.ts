// A menu's key combinations, written one way by the menu and the keyboard.

interface Key {
  ctrlKey: boolean;
  altKey: boolean;
  shiftKey: boolean;
  metaKey: boolean;
  key: string;
  code: string;
}

/** As "Ctrl+Shift+N", always in this order. */
export function pressedKeys({ ctrlKey, altKey, shiftKey, metaKey, key, code }: Key): string {
  // A keyboard of another alphabet still has the menu's letters in their places.
  const letter = /^[\u0021-\u007e]+$/.test(key) ? key : code.replace(/^(Key|Digit)/, '');
  return combination(
    [ctrlKey && 'Ctrl', altKey && 'Alt', shiftKey && 'Shift', metaKey && 'Meta'],
    letter,
  );
}

/** The same for an accelerator such as "CmdOrCtrl+N". */
export function acceleratorKeys(accelerator: string, platform: NodeJS.Platform): string {
  const names = accelerator.split('+').map((name) => {
    if (/^(CmdOrCtrl|CommandOrControl)$/.test(name)) return platform === 'darwin' ? 'Meta' : 'Ctrl';
    if (/^(Cmd|Command|Super)$/.test(name)) return 'Meta';
    return name.replace(/^Control$/, 'Ctrl').replace(/^Option$/, 'Alt');
  });
  const key = names.pop() ?? '';
  return combination(
    ['Ctrl', 'Alt', 'Shift', 'Meta'].map((name) => names.includes(name) && name),
    key,
  );
}

const combination = (held: (string | false)[], key: string): string =>
  [...held.filter(Boolean), key.toUpperCase()].join('+');
