import type { Store } from './store';

const FRAME_MS = 16;

/**
 * The same value for views. A change is told at once, and those that follow it within a frame are
 * told together: drawn one by one, a burst of them would keep the page standing still.
 */
export function inStep<Value>(store: Store<Value>): Store<Value> {
  const listeners = new Set<() => void>();
  let isPausing = false;
  let isBehind = false;

  function tell(): void {
    isBehind = false;
    isPausing = true;
    setTimeout(() => {
      isPausing = false;
      if (isBehind) tell();
    }, FRAME_MS);
    for (const listener of listeners) listener();
  }
  store.subscribe(() => {
    if (isPausing) isBehind = true;
    else tell();
  });

  return {
    get: store.get,
    subscribe(listener) {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
  };
}
