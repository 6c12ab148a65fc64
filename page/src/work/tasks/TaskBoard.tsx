import { Button } from '@heroui/react';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { ProjectWithCounts, TaskCard as Card } from '@tovrane/shared/work';
import { useCallback, useEffect, useMemo, useRef, useState, type DragEvent } from 'react';
import { BotAvatar } from '../../avatar/BotAvatar';
import { Kanban } from '../../kit/Kanban';
import { useT } from '../../text/translation';
import { BOARD_STATUSES, type BoardStatus } from '../model/taskStatus';
import { boardGroups, columnCards, newestOccurrences, rankForDrop, type Grouping } from './board';
import { BoardColumn } from './BoardColumn';
import { BoardQuickAdd } from './BoardQuickAdd';
import { CardMotion } from './CardMotion';
import { TaskCard } from './TaskCard';
import type { Place } from './taskMoves';
import './board.css';

interface TaskBoardProps {
  cards: readonly Card[];
  grouping: Grouping;
  botById: ReadonlyMap<string, BotWithSandbox>;
  projectById: ReadonlyMap<string, ProjectWithCounts>;
  today: string;
  selectedTaskId: string | null;
  onOpenTask(taskId: string): void;
  /** Stays the same function. */
  onMove(taskId: string, place: Place): void;
  onQuickAdd(title: string): Promise<boolean>;
  /** Given while older finished tasks are left out. */
  onShowAllDone?: () => void;
}

interface DropTarget {
  group: string;
  status: BoardStatus;
  index: number;
}

/** The tasks in columns. Cards are moved with the mouse, or with Alt and an arrow key. */
export function TaskBoard({
  cards,
  grouping,
  botById,
  projectById,
  today,
  selectedTaskId,
  onOpenTask,
  onMove,
  onQuickAdd,
  onShowAllDone,
}: TaskBoardProps) {
  const t = useT();
  const [dragged, setDragged] = useState<Card | null>(null);
  const [target, setTarget] = useState<DropTarget | null>(null);
  const putDown = useRef<string | null>(null);

  const groups = useMemo(() => {
    const nameOf = (id: string) => (grouping === 'bot' ? botById : projectById).get(id)?.name;
    return boardGroups(newestOccurrences(cards), grouping, nameOf, t).map((group) => ({
      ...group,
      count: group.cards.length,
      columns: BOARD_STATUSES.map((status) => columnCards(group.cards, status)),
    }));
  }, [cards, grouping, botById, projectById, t]);

  const endDrag = useCallback(() => {
    setDragged(null);
    setTarget(null);
  }, []);
  useDragEnd(dragged !== null, endDrag);

  const moveColumn = useCallback(
    (card: Card, step: 1 | -1) => {
      const next = BOARD_STATUSES.findIndex((status) => status === card.status) + step;
      const status = BOARD_STATUSES[next];
      const column = groups.find((group) => group.cards.some(({ id }) => id === card.id))?.columns[
        next
      ];
      if (!status || !column) return;
      onMove(card.id, { status, rank: rankForDrop(column, card.id, column.length) });
    },
    [groups, onMove],
  );

  function hangOver(next: DropTarget) {
    const isSame =
      target?.group === next.group && target.status === next.status && target.index === next.index;
    if (dragged && !isSame) setTarget(next);
  }

  function drop(status: BoardStatus, column: readonly Card[], index: number) {
    if (!dragged) return;
    endDrag();
    putDown.current = dragged.id;
    onMove(dragged.id, { status, rank: rankForDrop(column, dragged.id, index) });
  }

  const leave = ({ currentTarget, relatedTarget }: DragEvent) => {
    if (!(relatedTarget instanceof Node && currentTarget.contains(relatedTarget))) setTarget(null);
  };

  const renderCard = (card: Card) => (
    <TaskCard
      card={card}
      assignee={botById.get(card.assigneeBotId ?? '')}
      project={projectById.get(card.projectId ?? '')}
      today={today}
      isSelected={card.id === selectedTaskId}
      isDragged={card.id === dragged?.id}
      onOpen={onOpenTask}
      onDragStart={setDragged}
      onDragEnd={endDrag}
      onMoveColumn={moveColumn}
    />
  );

  return (
    <CardMotion cards={cards} putDown={putDown}>
      {groups.map(({ key, label, count, columns }, place) => {
        const bot = grouping === 'bot' ? botById.get(key) : undefined;
        return (
          <section
            key={key}
            aria-label={label || t('work.tasksView.board')}
            className="tovrane-board-group"
            onDragLeave={leave}
          >
            {label && (
              <h2 className="sticky start-0 flex w-fit items-center gap-2 px-1 font-medium">
                {bot && <BotAvatar bot={bot} size="sm" />}
                {label}
                <span className="text-xs font-normal text-muted tabular-nums">{count}</span>
              </h2>
            )}
            <Kanban className="min-h-0 flex-1 items-stretch">
              {BOARD_STATUSES.map((status, position) => {
                const column = columns[position]!;
                const isHere = target?.group === key && target.status === status;
                return (
                  <BoardColumn
                    key={status}
                    status={status}
                    cards={column}
                    draggedId={dragged?.id ?? null}
                    dropIndex={isHere ? target.index : null}
                    onDragOver={(index) => hangOver({ group: key, status, index })}
                    onDrop={(index) => drop(status, column, index)}
                    renderCard={renderCard}
                    start={
                      status === 'TODO' &&
                      grouping === 'status' && <BoardQuickAdd onAdd={onQuickAdd} />
                    }
                    end={
                      status === 'DONE' &&
                      place === groups.length - 1 &&
                      onShowAllDone && (
                        <Button
                          variant="ghost"
                          size="sm"
                          className="h-auto min-h-8 w-full py-1.5 text-xs whitespace-normal text-muted"
                          onPress={onShowAllDone}
                        >
                          {t('work.tasksView.showingTheLast14Days')}
                        </Button>
                      )
                    }
                  />
                );
              })}
            </Kanban>
          </section>
        );
      })}
    </CardMotion>
  );
}

/**
 * A card that a newer list has moved or removed while it was dragged never hears of its drag's
 * end. The mouse does: it is silent for as long as a drag lasts.
 */
function useDragEnd(isDragging: boolean, onEnd: () => void) {
  useEffect(() => {
    if (!isDragging) return undefined;
    window.addEventListener('pointermove', onEnd, { once: true });
    return () => window.removeEventListener('pointermove', onEnd);
  }, [isDragging, onEnd]);
}
