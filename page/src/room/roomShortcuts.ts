import { useEffect, useEffectEvent } from 'react';

type RoomShortcut =
  | { type: 'focus-search' }
  | { type: 'new-bot' }
  | { type: 'select-bot'; index: number };

type KeyPress = Pick<
  KeyboardEvent,
  'key' | 'repeat' | 'defaultPrevented' | 'metaKey' | 'ctrlKey' | 'shiftKey' | 'altKey'
>;

export function shortcutForKey(press: KeyPress, botCount: number): RoomShortcut | undefined {
  if (press.defaultPrevented || press.repeat) return undefined;
  if (!(press.metaKey || press.ctrlKey) || press.shiftKey || press.altKey) return undefined;
  const key = press.key.toLowerCase();
  if (key === 'k') return { type: 'focus-search' };
  // The menu has this key too, but answers late: the first letters of the name would be lost.
  if (key === 'n') return { type: 'new-bot' };
  const index = /^[1-9]$/.test(key) ? Number(key) - 1 : botCount;
  return index < botCount ? { type: 'select-bot', index } : undefined;
}

export function useCrewShortcuts(room: {
  /** In the order in which the sidebar shows them. */
  botIds: readonly string[];
  onSelectBot: (botId: string) => void;
  onFocusSearch: () => void;
  onNewBot: () => void;
}) {
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    // Behind a dialog nobody would see what changes.
    if (document.querySelector('[data-pane-shell]')?.closest('[inert]')) return;
    const shortcut = shortcutForKey(event, room.botIds.length);
    if (!shortcut) return;
    event.preventDefault();
    if (shortcut.type === 'focus-search') room.onFocusSearch();
    else if (shortcut.type === 'new-bot') room.onNewBot();
    else room.onSelectBot(room.botIds[shortcut.index]!);
  });
  useEffect(() => {
    const listener = (event: KeyboardEvent) => onKeyDown(event);
    window.addEventListener('keydown', listener);
    return () => window.removeEventListener('keydown', listener);
  }, []);
}
