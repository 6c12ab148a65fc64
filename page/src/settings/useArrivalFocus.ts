import { useEffect, useEffectEvent } from 'react';

/** Puts the focus where a person goes on after they changed the page of the sheet. */
export function useArrivalFocus(find: () => HTMLElement | null): void {
  const focus = useEffectEvent(() => find()?.focus());
  useEffect(() => {
    focus();
    // Once more, since the dialog places the focus itself when it opens.
    const frame = requestAnimationFrame(() => focus());
    return () => cancelAnimationFrame(frame);
  }, []);
}
