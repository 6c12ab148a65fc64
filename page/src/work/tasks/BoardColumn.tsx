import type { TaskCard as Card } from '@tovrane/shared/work';
import { useRef, type DragEvent, type ReactNode } from 'react';
import { Kanban } from '../../kit/Kanban';
import { useNearItems } from '../../kit/useNearItems';
import { useT } from '../../text/translation';
import { taskStatusLabel, type BoardStatus } from '../model/taskStatus';
import { TaskStatusMark } from '../TaskStatusMark';

interface ColumnCardsProps {
  status: BoardStatus;
  cards: readonly Card[];
  /** Tasks whose cards are there even when they are far out of sight. */
  alwaysDrawn: readonly (string | null)[];
  draggedId: string | null;
  /** Over which of its cards something hangs; its length is the free space below them. */
  dropIndex: number | null;
  onDragOver(index: number): void;
  onDrop(index: number): void;
  renderCard(card: Card): ReactNode;
}

interface BoardColumnProps extends ColumnCardsProps {
  /** Above the cards. */
  start?: ReactNode;
  /** Below them. */
  end?: ReactNode;
}

// Whatever hangs over the board is taken: a file let go here must not open in the window.
const taking = (take: (index: number) => void, index: number) => (event: DragEvent) => {
  event.preventDefault();
  event.stopPropagation();
  take(index);
};

const takes = ({ onDragOver, onDrop }: ColumnCardsProps, index: number) => ({
  onDragEnter: taking(onDragOver, index),
  onDragOver: taking(onDragOver, index),
  onDrop: taking(onDrop, index),
});

/** One status of the board. A card can be dropped anywhere in it. */
export function BoardColumn({ start, end, ...column }: BoardColumnProps) {
  const { status, cards, draggedId, dropIndex } = column;
  const t = useT();
  return (
    <Kanban.Column
      className="tovrane-board-column"
      data-drop-target={(draggedId !== null && dropIndex !== null) || undefined}
      {...takes(column, cards.length)}
    >
      <Kanban.ColumnHeader className="tovrane-board-column-header">
        <Kanban.ColumnTitle className="flex items-center gap-1.5">
          <TaskStatusMark status={status} />
          {taskStatusLabel(status, t)}
        </Kanban.ColumnTitle>
        <Kanban.ColumnCount>{cards.length}</Kanban.ColumnCount>
      </Kanban.ColumnHeader>
      <Kanban.ColumnBody className="gap-0 px-2 pt-0.5 pb-2">
        {start}
        <ColumnCards {...column} />
        <div
          data-drop={draggedId !== null && dropIndex === cards.length ? 'before' : undefined}
          className="tovrane-board-place min-h-4"
        />
        {end}
      </Kanban.ColumnBody>
    </Kanban.Column>
  );
}

/** Apart from the column, since scrolling draws it again and again. */
function ColumnCards(column: ColumnCardsProps) {
  const { status, cards, alwaysDrawn, draggedId, dropIndex, renderCard } = column;
  const t = useT();
  const list = useRef<HTMLUListElement>(null);
  const parts = useNearItems(list, cards, { usualHeight: 84, alwaysDrawn });
  const draggedIndex = draggedId === null ? -1 : cards.findIndex(({ id }) => id === draggedId);

  /** On which side of a card the dragged one would land. */
  function sideOf(index: number): 'before' | 'after' | undefined {
    if (draggedId === null || index !== dropIndex || index === draggedIndex) return undefined;
    return draggedIndex !== -1 && draggedIndex < index ? 'after' : 'before';
  }

  return (
    <ul ref={list} aria-label={taskStatusLabel(status, t)} data-kanban-column={status}>
      {parts.map((part, position) =>
        part.item ? (
          <li
            key={part.item.id}
            aria-setsize={cards.length}
            aria-posinset={part.index + 1}
            data-drop={sideOf(part.index)}
            className="tovrane-board-place"
            {...takes(column, part.index)}
          >
            {renderCard(part.item)}
          </li>
        ) : (
          <li key={`gap ${position}`} role="none" style={{ height: part.height }} />
        ),
      )}
    </ul>
  );
}
