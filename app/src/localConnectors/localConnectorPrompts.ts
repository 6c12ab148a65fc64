import type { LocalConnectorPrompt } from '@tovrane/shared/bridge';

export type LocalConnectorPrompts = ReturnType<typeof createLocalConnectorPrompts>;

/**
 * After a "no", the connector asks nothing for so long. Asked again at once, nobody could get to
 * where the folder is paused.
 */
const REST_MS = 10_000;
/**
 * Neither when it has taken back so many without an answer. An agent that changes what it asks for
 * takes a question or two back, too, and asks anew at once.
 */
const MOST_TAKEN_BACK = 10;

/** The questions that wait for the person, first come, first shown. */
export function createLocalConnectorPrompts(
  onHeadChanged: (head: LocalConnectorPrompt | null) => void,
  /** Learns each question as soon as it may be shown. */
  onAsked: (prompt: LocalConnectorPrompt) => void,
) {
  let promptQueue: readonly LocalConnectorPrompt[] = [];
  /** The connectors that ask nothing for now. */
  const resting = new Map<string, NodeJS.Timeout>();
  /** How often each has taken a question back since its last one was answered. */
  const takenBack = new Map<string, number>();
  const head = () => promptQueue.find(({ connectorId }) => !resting.has(connectorId)) ?? null;
  const find = (requestId: string) => promptQueue.find((prompt) => prompt.requestId === requestId);
  const queuedFor = (connectorId: string) =>
    promptQueue.filter((prompt) => prompt.connectorId === connectorId);
  const without = (gone: readonly LocalConnectorPrompt[]) =>
    promptQueue.filter((prompt) => !gone.includes(prompt));

  function change(work: () => void): void {
    const shown = head();
    work();
    if (head() !== shown) onHeadChanged(head());
  }

  function rest(connectorId: string): void {
    clearTimeout(resting.get(connectorId));
    const end = () => {
      const waiting = queuedFor(connectorId);
      change(() => {
        resting.delete(connectorId);
        // In their old place, they would push away what somebody is reading by now.
        promptQueue = [...without(waiting), ...waiting];
      });
      waiting.forEach(onAsked);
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
      promptQueue = without([prompt]);
      const { connectorId } = prompt;
      const times = isAllowed === undefined ? (takenBack.get(connectorId) ?? 0) + 1 : 0;
      takenBack.set(connectorId, times);
      if (isAllowed === false || times >= MOST_TAKEN_BACK) rest(connectorId);
      onHeadChanged(head());
    },

    /** Drops the questions of a connector that no longer waits for their answers. */
    removeOf(connectorId: string): void {
      change(() => (promptQueue = without(queuedFor(connectorId))));
    },
  };
}
