import { partText } from '../../messages/partText';
import type { TranscriptRowModel } from '../../messages/transcriptRow';
import { DeliveryReceipts } from './DeliveryReceipts';
import { useSurroundings } from './MessageContext';
import { SpokenMessage, type TranscriptMessageProps } from './SpokenMessage';
import { TaskBriefCard } from './TaskBriefCard';
import { TopicBoundary } from './TopicBoundary';

/** One row of a conversation, by what it is. */
export function TranscriptMessage(props: TranscriptMessageProps) {
  const { row } = props;
  const { openTask, removeTopic } = useSurroundings();
  if (row.author === 'SYSTEM') {
    const receipts = row.parts.find((part) => part.type === 'delivery-receipts');
    return (
      <div data-message={row.id} className="tovrane-message">
        {row.startsTopic && <TopicBoundary onUndo={() => removeTopic(row.id)} />}
        {!row.startsTopic && receipts && <DeliveryReceipts receipts={receipts.receipts} />}
        {!row.startsTopic && !receipts && <SystemNoticeLine row={row} />}
      </div>
    );
  }
  if (row.author === 'USER' && row.taskId !== undefined) {
    return (
      <div data-message={row.id} className="tovrane-message">
        <TaskBriefCard
          text={row.parts.map(partText).join('\n')}
          taskId={row.taskId}
          timeLabel={row.timeLabel}
          onOpenTask={openTask}
        />
      </div>
    );
  }
  return <SpokenMessage {...props} />;
}

function SystemNoticeLine({ row }: { row: TranscriptRowModel }) {
  const notice = row.parts.map((part) => ('text' in part ? part.text : '')).join(' ');
  return (
    <p dir="auto" data-selectable className="px-8 text-center text-sm text-muted">
      {notice}
    </p>
  );
}
