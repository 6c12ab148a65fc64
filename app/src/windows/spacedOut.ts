/** Acts at once when it's called, but never again sooner than the interval after the last time. */
export function spacedOut(act: () => void, intervalMs: number): () => void {
  let next = 0;
  return () => {
    const now = performance.now();
    const at = Math.max(now, next);
    next = at + intervalMs;
    setTimeout(act, at - now);
  };
}
