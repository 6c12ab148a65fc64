import type { Message } from '@ag-ui/core';

/**
 * The messages of a thread. While a run is read, every event brings the whole list anew, and what
 * anybody else had put there would be gone: it waits beside the list until the run is over.
 */
export function createSessionMessages(isReading: () => boolean) {
  /** From the first page on. */
  let recent: readonly Message[] = [];
  /** No run has anything to do with them. */
  let older: readonly Message[] = [];
  /** What the person has sent, shown at once. */
  let sent: { message: Message; isAccepted: boolean }[] = [];
  /** What others wrote while a run was read. */
  let held: Message[] = [];

  const isListed = (id: string) =>
    older.some((message) => message.id === id) || recent.some((message) => message.id === id);

  function append(message: Message) {
    if (!isListed(message.id)) recent = [...recent, message];
  }

  const list = {
    all(): readonly Message[] {
      const added = sent.flatMap(({ message }) => (isListed(message.id) ? [] : [message]));
      return older.length + added.length === 0 ? recent : [...older, ...recent, ...added];
    },
    /** What runs are about. */
    get recent() {
      return recent;
    },
    update(messages: readonly Message[]) {
      recent = messages;
    },
    /** Tells whether earlier messages than the page's stay before it. */
    replace(firstPage: readonly Message[]): boolean {
      const known = [...older, ...recent];
      const start = known.findIndex(({ id }) => id === firstPage[0]?.id);
      older = known.slice(0, Math.max(start, 0));
      recent = firstPage;
      return older.length > 0;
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
      if (!isReading()) list.join();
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
  return list;
}
