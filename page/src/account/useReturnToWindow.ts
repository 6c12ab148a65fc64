import { useEffect } from 'react';

/** A finished sign-in brings the window forward too, and needs a moment to be announced. */
const GRACE_MS = 2000;

/** Calls back when the person has been elsewhere and returns to this window. */
export function useReturnToWindow(isAway: boolean, onReturn: () => void): void {
  useEffect(() => {
    if (!isAway) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const returned = () => {
      clearTimeout(timer);
      timer = setTimeout(onReturn, GRACE_MS);
    };
    window.addEventListener('focus', returned);
    return () => {
      window.removeEventListener('focus', returned);
      clearTimeout(timer);
    };
  }, [isAway, onReturn]);
}
