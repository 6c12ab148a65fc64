// The messages that wait for each bot. They outlive a reload of the window, not the window itself.
import { z } from '@tovrane/shared/zod';
import type { QueuedMessage } from './conversationState';

type Queues = ReadonlyMap<string, readonly QueuedMessage[]>;

export type QueueStorage = Pick<Storage, 'getItem' | 'setItem'>;

const STORAGE_KEY = 'tovrane.queued-messages';

export const newQueuedId = () => `q-${crypto.randomUUID()}`;

const StoredMessageSchema = z.object({
  localId: z.string(),
  text: z.string(),
  attachmentIds: z
    .array(z.unknown())
    .catch([])
    .transform((ids) => ids.filter((id) => typeof id === 'string')),
  messageId: z.string().catch(() => crypto.randomUUID()),
  targetRunId: z.string().nullable().catch(null),
});

/** Drops what can't be read, message by message. */
export function loadQueuedMessages(storage: QueueStorage | null): Queues {
  const queues = new Map<string, readonly QueuedMessage[]>();
  for (const [botId, stored] of Object.entries(readStorage(storage))) {
    if (!Array.isArray(stored)) continue;
    const ids = new Set<string>();
    const queue = stored.flatMap((element): QueuedMessage[] => {
      const message = StoredMessageSchema.safeParse(element).data;
      if (!message) return [];
      const localId = ids.has(message.localId) ? newQueuedId() : message.localId;
      ids.add(localId);
      return [{ ...message, localId }];
    });
    if (queue.length > 0) queues.set(botId, queue);
  }
  return queues;
}

function readStorage(storage: QueueStorage | null): object {
  try {
    const value: unknown = JSON.parse(storage?.getItem(STORAGE_KEY) ?? '{}');
    return typeof value === 'object' && value !== null && !Array.isArray(value) ? value : {};
  } catch {
    return {};
  }
}

export function saveQueuedMessages(storage: QueueStorage | null, queues: Queues): void {
  const stored = [...queues]
    .filter(([, queue]) => queue.length > 0)
    .map(([botId, queue]) => [botId, queue.map(({ notice: _notice, ...message }) => message)]);
  try {
    storage?.setItem(STORAGE_KEY, JSON.stringify(Object.fromEntries(stored)));
  } catch {
    // Kept in memory alone.
  }
}

/** Gives back the same list when nothing moves. */
export function moveMessage(
  queue: readonly QueuedMessage[],
  fromIndex: number,
  toIndex: number,
): readonly QueuedMessage[] {
  const moved = queue[fromIndex];
  if (!moved || fromIndex === toIndex) return queue;
  const others = queue.toSpliced(fromIndex, 1);
  return others.toSpliced(Math.max(0, toIndex), 0, moved);
}
