const KEYS: ReadonlySet<string> = new Set(['ArrowUp', 'PageUp', 'Home']);

/** A press leads the focus only to what is in view already. */
const isWalked = ({ target }: FocusEvent) => (target as Element).matches(':focus-visible');

/**
 * Tells before a person scrolls an area up, by wheel, touch, bar or key, or by walking through it with
 * the focus; until it is told to end.
 */
export function watchHand(area: HTMLElement, reached: () => void): () => void {
  const watching = new AbortController();
  const options = { signal: watching.signal, passive: true };
  area.addEventListener('wheel', ({ deltaY }) => deltaY < 0 && reached(), options);
  area.addEventListener('touchmove', reached, options);
  // Only the bar is the area itself.
  area.addEventListener('pointerdown', ({ target }) => target === area && reached(), options);
  area.addEventListener('focusin', (event) => isWalked(event) && reached(), options);
  const keyPressed = ({ key, target }: KeyboardEvent) => {
    // After a click on its text, the focus is nowhere, and the keys scroll it all the same.
    const isHere = target === document.body || area.contains(target as Node);
    if (isHere && KEYS.has(key)) reached();
  };
  document.addEventListener('keydown', keyPressed, options);
  return () => watching.abort();
}
