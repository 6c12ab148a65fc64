import type { LocalConnectorPrompt } from '@tovrane/shared/bridge';

export type LocalConnectorPrompts = ReturnType<typeof createLocalConnectorPrompts>;

/** The questions that wait for the person, first come, first shown. */
export function createLocalConnectorPrompts(
  onHeadChanged: (head: LocalConnectorPrompt | null) => void,
) {
  let promptQueue: readonly LocalConnectorPrompt[] = [];
  const head = () => promptQueue[0] ?? null;

  return {
    head,
    find: (requestId: string) => promptQueue.find((prompt) => prompt.requestId === requestId),

    add(prompt: LocalConnectorPrompt): void {
      promptQueue = [...promptQueue, prompt];
      onHeadChanged(head());
    },

    remove(requestId: string): void {
      const remaining = promptQueue.filter((prompt) => prompt.requestId !== requestId);
      if (remaining.length === promptQueue.length) return;
      promptQueue = remaining;
      onHeadChanged(head());
    },

    /** Drops the questions of a connector that no longer waits for their answers. */
    removeOf(connectorId: string): void {
      const shown = head();
      promptQueue = promptQueue.filter((prompt) => prompt.connectorId !== connectorId);
      if (head() !== shown) onHeadChanged(head());
    },
  };
}
