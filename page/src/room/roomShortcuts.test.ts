import { expect, test } from 'vitest';
import { shortcutForKey } from './roomShortcuts';

const plain = {
  repeat: false,
  defaultPrevented: false,
  metaKey: false,
  ctrlKey: true,
  shiftKey: false,
  altKey: false,
};

test.each([
  [{ key: 'k' }, { type: 'focus-search' }],
  [{ key: 'K', ctrlKey: false, metaKey: true }, { type: 'focus-search' }],
  [{ key: 'n' }, { type: 'new-bot' }],
  [{ key: 'N', shiftKey: true }, undefined],
  [{ key: '3' }, { type: 'select-bot', index: 2 }],
  [{ key: '4' }, undefined],
  [{ key: '0' }, undefined],
  [{ key: 'K', shiftKey: true }, undefined],
  [{ key: 'k', ctrlKey: false }, undefined],
  [{ key: 'k', repeat: true }, undefined],
])('with three bots, %j does %j', (press, shortcut) => {
  expect(shortcutForKey({ ...plain, ...press }, 3)).toEqual(shortcut);
});
