import { expect, it } from 'vitest';
import { acceleratorKeys, pressedKeys } from './accelerators';

const press = (key: string, code: string, ...held: string[]) =>
  pressedKeys({
    key,
    code,
    ctrlKey: held.includes('ctrl'),
    altKey: held.includes('alt'),
    shiftKey: held.includes('shift'),
    metaKey: held.includes('meta'),
  });

it.each([
  ['CmdOrCtrl+N', 'linux', press('n', 'KeyN', 'ctrl')],
  ['CmdOrCtrl+N', 'darwin', press('n', 'KeyN', 'meta')],
  ['CmdOrCtrl+Shift+N', 'win32', press('N', 'KeyN', 'ctrl', 'shift')],
  ['Shift+Control+N', 'linux', press('N', 'KeyN', 'ctrl', 'shift')],
  // On a Cyrillic keyboard
  ['CmdOrCtrl+N', 'linux', press('т', 'KeyN', 'ctrl')],
  ['F11', 'linux', press('F11', 'F11')],
] as const)('%s on %s is what the keyboard sends', (accelerator, platform, pressed) => {
  expect(acceleratorKeys(accelerator, platform)).toBe(pressed);
});

it('another key held makes another combination', () => {
  expect(press('n', 'KeyN', 'ctrl', 'alt')).not.toBe(acceleratorKeys('Ctrl+N', 'linux'));
});
