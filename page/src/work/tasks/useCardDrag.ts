import type { TaskCard as Card } from '@tovrane/shared/work';
import { useCallback, useEffect, useState, type DragEvent } from 'react';
import type { BoardStatus } from '../model/taskStatus';

interface DropTarget {
  group: string;
  status: BoardStatus;
  /** Over which card of the column; its length is the free space below them. */
  index: number;
}

/** Which card is dragged, and what it hangs over. */
export function useCardDrag(cards: readonly Card[]) {
  const [draggedId, setDraggedId] = useState<string | null>(null);
  const [target, setTarget] = useState<DropTarget | null>(null);

  const end = useCallback(() => {
    setDraggedId(null);
    setTarget(null);
  }, []);

  // A card that a newer list has moved or removed while it was dragged never hears of its drag's
  // end. The mouse does: it is silent for as long as a drag lasts.
  useEffect(() => {
    if (draggedId === null) return undefined;
    window.addEventListener('pointermove', end, { once: true });
    return () => window.removeEventListener('pointermove', end);
  }, [draggedId, end]);

  return {
    dragged: cards.find(({ id }) => id === draggedId),

    start({ dataTransfer }: DragEvent, id: string) {
      dataTransfer.effectAllowed = 'move';
      dataTransfer.setData('text/plain', id);
      setDraggedId(id);
    },

    hangOver(next: DropTarget) {
      const isSame =
        target?.group === next.group &&
        target.status === next.status &&
        target.index === next.index;
      if (draggedId !== null && !isSame) setTarget(next);
    },

    /** Null for every column but the one below the dragged card. */
    dropIndex: (group: string, status: BoardStatus): number | null =>
      target?.group === group && target.status === status ? target.index : null,

    leave({ currentTarget, relatedTarget }: DragEvent) {
      const isInside = relatedTarget instanceof Node && currentTarget.contains(relatedTarget);
      if (!isInside) setTarget(null);
    },

    end,
  };
}
