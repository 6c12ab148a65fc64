/**
 * A command for whoever listens first. One that arrives before the page has put
 * up its listener, in a new window for example, would otherwise be lost.
 */
export function createHeldRequest() {
  const listeners = new Set<() => void>();
  let held = false;
  return {
    arrive(): void {
      held = listeners.size === 0;
      for (const listener of listeners) listener();
    },
    listen(listener: () => void): () => void {
      listeners.add(listener);
      if (held) {
        held = false;
        listener();
      }
      return () => {
        listeners.delete(listener);
      };
    },
  };
}
