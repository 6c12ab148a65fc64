import type { LocalConnectorPrompt } from '@tovrane/shared/bridge';

export type LocalConnectorPrompts = ReturnType<typeof createLocalConnectorPrompts>;

/** The questions that wait for the person, first come, first shown. */
export function createLocalConnectorPrompts(
  onHeadChanged: (head: LocalConnectorPrompt | null) => void,
) {
  let queue: readonly LocalConnectorPrompt[] = [];
  const head = () => queue[0] ?? null;

  return {
    head,
    find: (requestId: string) => queue.find((prompt) => prompt.requestId === requestId),

    add(prompt: LocalConnectorPrompt): void {
      queue = [...queue, prompt];
      onHeadChanged(head());
    },

    remove(requestId: string): void {
      const remaining = queue.filter((prompt) => prompt.requestId !== requestId);
      if (remaining.length === queue.length) return;
      queue = remaining;
      onHeadChanged(head());
    },

    /** Drops the questions of a connector that no longer waits for their answers. */
    removeOf(connectorId: string): void {
      const shown = head();
      queue = queue.filter((prompt) => prompt.connectorId !== connectorId);
      if (head() !== shown) onHeadChanged(head());
    },
  };
}
