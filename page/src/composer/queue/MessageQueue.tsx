import { useRef } from 'react';
import { useConversation, useConversationState } from '../../chat/ConversationContext';
import type { QueuedMessage } from '../../chat/conversationState';
import { FreshQuestion } from '../../kit/FreshQuestion';
import { useT } from '../../text/translation';
import { QueuedMessageRow } from './QueuedMessageRow';

/** What waits until the bot is free, in the order in which it goes out. */
export function MessageQueue({ isBotWorking }: { isBotWorking: boolean }) {
  const t = useT();
  const queued = useConversationState((state) => state.queued);
  const interruptingId = useConversationState((state) => state.interruptingId);
  const { moveQueuedMessage } = useConversation();
  const draggedIndex = useRef<number | null>(null);
  const items = queued.filter(
    (message) => isWaiting(message) || message.localId === interruptingId,
  );
  if (items.length === 0) return null;

  function drop(index: number) {
    if (draggedIndex.current !== null) moveQueuedMessage(draggedIndex.current, index);
    draggedIndex.current = null;
  }

  const [first, ...others] = items;
  const heading =
    others.length > 0
      ? t('composer.queue.many', { count: items.length })
      : t(first?.hasFailed || first?.missing ? 'composer.queue.badge' : 'composer.queue.one');
  return (
    <section data-message-queue aria-label={heading} className="flex flex-col gap-1">
      <h3 className="px-3 text-xs text-muted">{heading}</h3>
      <FreshQuestion question={items.length}>
        <ul className="scrollbar flex max-h-48 flex-col gap-1 overflow-y-auto">
          {items.map((message) => (
            <QueuedMessageRow
              key={message.localId}
              message={message}
              index={queued.indexOf(message)}
              isLast={message === queued.at(-1)}
              isBotWorking={isBotWorking}
              onDragStart={() => {
                draggedIndex.current = queued.indexOf(message);
              }}
              onDragEnd={() => {
                draggedIndex.current = null;
              }}
              onDropHere={() => drop(queued.indexOf(message))}
            />
          ))}
        </ul>
      </FreshQuestion>
    </section>
  );
}

/** What is on its way, or still a recording, stands in the conversation already. */
const isWaiting = ({ isLeaving, missing }: QueuedMessage) =>
  !isLeaving && (missing?.kind !== 'recording' || missing.isLost);
