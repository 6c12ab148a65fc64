/**
 * Waits until nothing lies over the field any more: before, it can't have the focus. Returns what
 * ends the wait.
 */
export function whenReachable(field: HTMLElement, take: () => void): () => void {
  const observer = new MutationObserver(tryIt);
  function stop(): void {
    observer.disconnect();
    document.removeEventListener('focusin', tryIt);
  }
  function tryIt(): void {
    if (field.closest('[inert]')) return;
    stop();
    take();
  }
  // A dialog gives the focus back; the gate of the start only opens.
  document.addEventListener('focusin', tryIt);
  observer.observe(document.body, { subtree: true, attributeFilter: ['inert'] });
  tryIt();
  return stop;
}
