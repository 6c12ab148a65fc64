/**
 * Keeps what is typed until the field that it is for has appeared and taken the focus, and types
 * it there. Left alone, the first letters would go to whatever has the focus meanwhile.
 */
export function holdTyping(fieldAppears: Promise<unknown>): void {
  const keys: string[] = [];

  function hold(press: KeyboardEvent) {
    // Control with Alt is how some keyboards write a character.
    const isShortcut = press.metaKey || (press.ctrlKey && !press.altKey);
    if (isShortcut) return;
    press.preventDefault();
    press.stopImmediatePropagation();
    keys.push(press.key);
  }

  function release() {
    window.removeEventListener('keydown', hold, true);
    for (const key of keys) {
      if (key.length === 1) document.execCommand('insertText', false, key);
      if (key === 'Backspace') document.execCommand('delete');
      if (key === 'Escape') {
        document.activeElement?.dispatchEvent(
          new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }),
        );
      }
    }
  }

  window.addEventListener('keydown', hold, true);
  fieldAppears.then(release, release);
}
