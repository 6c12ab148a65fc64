import type { RunAnnouncer } from './chatSession';

export function createRunAnnouncer(): RunAnnouncer {
  const listeners = new Set<(runId: string) => void>();
  return {
    subscribe(listener) {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
    announce(runId) {
      for (const listener of listeners) listener(runId);
    },
  };
}
