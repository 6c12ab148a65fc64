import { useEffect } from 'react';

/** A button that goes away when it's pressed takes the focus along. Escape then reaches only the
 * page behind the open dialog, which would stay open. */
export function useDialogEscape(): void {
  useEffect(() => {
    function passOn(press: KeyboardEvent) {
      if (press.key !== 'Escape' || press.target !== document.body) return;
      const dialogs = document.querySelectorAll<HTMLElement>('[role=dialog], [role=alertdialog]');
      const dialog = Array.from(dialogs).at(-1);
      if (!dialog) return;
      press.stopImmediatePropagation();
      dialog.focus();
      dialog.dispatchEvent(new KeyboardEvent('keydown', press));
    }
    window.addEventListener('keydown', passOn, true);
    return () => window.removeEventListener('keydown', passOn, true);
  }, []);
}
