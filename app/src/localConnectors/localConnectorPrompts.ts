import type { LocalConnectorPrompt } from '@tovrane/shared/bridge';

export type LocalConnectorPrompts = ReturnType<typeof createLocalConnectorPrompts>;

/**
 * After a "no", and after a task that was taken back, its connector asks nothing for so long.
 * Asked again at once, nobody could get to where the folder is paused.
 */
const REST_MS = 10_000;

/** The questions that wait for the person, first come, first shown. */
export function createLocalConnectorPrompts(
  onHeadChanged: (head: LocalConnectorPrompt | null) => void,
  /** Learns each question as soon as it may be shown. */
  onAsked: (prompt: LocalConnectorPrompt) => void,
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
    const end = () => {
      change(() => resting.delete(connectorId));
      promptQueue.filter((prompt) => prompt.connectorId === connectorId).forEach(onAsked);
    };
    resting.set(connectorId, setTimeout(end, REST_MS).unref());
  }

  return {
    head,
    find,

    add(prompt: LocalConnectorPrompt): void {
      promptQueue = [...promptQueue, prompt];
      onHeadChanged(head());
      if (!resting.has(prompt.connectorId)) onAsked(prompt);
    },

    /** With the person's answer, or without one when the question is taken back. */
    remove(requestId: string, isAllowed?: boolean): void {
      const prompt = find(requestId);
      if (!prompt) return;
      promptQueue = promptQueue.filter((other) => other !== prompt);
      const { connectorId, kind } = prompt;
      // An agent that changes what it asks for takes its question back, too, and asks anew at once.
      const isTaskOver =
        kind === 'confirm_task' && !promptQueue.some((other) => other.connectorId === connectorId);
      if (isAllowed === false || (isAllowed === undefined && isTaskOver)) rest(connectorId);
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
