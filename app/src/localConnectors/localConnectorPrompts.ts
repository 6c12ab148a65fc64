import type { LocalConnectorPrompt } from '@tovrane/shared/bridge';

export type LocalConnectorPrompts = ReturnType<typeof createLocalConnectorPrompts>;

/**
 * After a "no", and after a question that was taken back, its connector asks nothing for so long.
 * Asked again at once, nobody could get to where the folder is paused.
 */
const REST_MS = 10_000;

/** The questions that wait for the person, first come, first shown. */
export function createLocalConnectorPrompts(
  onHeadChanged: (head: LocalConnectorPrompt | null) => void,
) {
  let promptQueue: readonly LocalConnectorPrompt[] = [];
  /** The connectors that ask nothing for now. */
  const resting = new Map<string, NodeJS.Timeout>();
  const head = () => promptQueue.find(({ connectorId }) => !resting.has(connectorId)) ?? null;
  const find = (requestId: string) => promptQueue.find((prompt) => prompt.requestId === requestId);

  function change(work: () => void): void {
    const shown = head();
    work();
    if (head() !== shown) onHeadChanged(head());
  }

  function rest(connectorId: string): void {
    clearTimeout(resting.get(connectorId));
    const end = () => change(() => resting.delete(connectorId));
    resting.set(connectorId, setTimeout(end, REST_MS).unref());
  }

  return {
    head,
    find,

    add(prompt: LocalConnectorPrompt): void {
      promptQueue = [...promptQueue, prompt];
      onHeadChanged(head());
    },

    /** With the person's answer, or without one when the question is taken back. */
    remove(requestId: string, isAllowed?: boolean): void {
      const prompt = find(requestId);
      if (!prompt) return;
      promptQueue = promptQueue.filter((other) => other !== prompt);
      const { connectorId } = prompt;
      const isLast = !promptQueue.some((other) => other.connectorId === connectorId);
      if (isAllowed === false || (isAllowed === undefined && isLast)) rest(connectorId);
      onHeadChanged(head());
    },

    /** Drops the questions of a connector that no longer waits for their answers. */
    removeOf(connectorId: string): void {
      change(() => {
        promptQueue = promptQueue.filter((prompt) => prompt.connectorId !== connectorId);
      });
    },
  };
}
