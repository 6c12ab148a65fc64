import type { Message } from '@ag-ui/core';
import type { RunReaderAgent } from './RunReaderAgent';

/**
 * The messages of a thread. While a run is read, its agent replaces its list with every event, and
 * what anybody else had put there would be gone: it waits beside the list until the run is over.
 */
export function createSessionMessages(agent: RunReaderAgent, isReading: () => boolean) {
  /** Pages before the first. No run has anything to do with them. */
  let older: Message[] = [];
  /** What the person has sent, shown at once. */
  let sent: { message: Message; isAccepted: boolean }[] = [];
  /** What others wrote while a run was read. */
  let held: Message[] = [];

  const isListed = (id: string) =>
    older.some((message) => message.id === id) ||
    agent.messages.some((message) => message.id === id);

  function append(message: Message) {
    if (!isListed(message.id)) agent.messages = [...agent.messages, message];
  }

  const messages = {
    list(): readonly Message[] {
      const added = sent.flatMap(({ message }) => (isListed(message.id) ? [] : [message]));
      return older.length + added.length === 0
        ? agent.messages
        : [...older, ...agent.messages, ...added];
    },
    replace(firstPage: readonly Message[]) {
      older = [];
      agent.messages = [...firstPage];
    },
    prepend(page: readonly Message[]) {
      older = [...page.filter(({ id }) => !isListed(id)), ...older];
    },
    send(message: Message) {
      sent = [
        ...sent.filter(({ message: { id } }) => id !== message.id),
        { message, isAccepted: false },
      ];
    },
    accept(id: string) {
      sent = sent.map((row) => (row.message.id === id ? { ...row, isAccepted: true } : row));
      if (!isReading()) messages.join();
    },
    withdraw(id: string) {
      sent = sent.filter(({ message }) => message.id !== id);
    },
    store(message: Message) {
      if (isReading()) held.push(message);
      else append(message);
    },
    /** Lists what has waited for the end of a run. */
    join() {
      for (const { message, isAccepted } of sent) if (isAccepted) append(message);
      sent = sent.filter(({ isAccepted }) => !isAccepted);
      for (const message of held) append(message);
      held = [];
    },
    forgetWaiting() {
      sent = [];
      held = [];
    },
  };
  return messages;
}
