import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { ProjectWithCounts, TaskCard as Card } from '@tovrane/shared/work';
import { memo, useEffect, useRef, type DragEvent, type KeyboardEvent } from 'react';
import { ProjectDot } from '../frame/ProjectDot';
import { TaskFacts } from './TaskFacts';

interface TaskCardProps {
  card: Card;
  assignee: BotWithSandbox | undefined;
  project: ProjectWithCounts | undefined;
  today: string;
  isSelected: boolean;
  isDragged: boolean;
  onOpen(taskId: string): void;
  onDragStart(card: Card): void;
  onDragEnd(): void;
  /** To the next column in reading direction, or with -1 to the one before. */
  onMoveColumn(card: Card, step: 1 | -1): void;
}

/** The card keeps its focus while it changes columns, by this mark. */
export const cardMark = 'data-task-card';

export const TaskCard = memo(function TaskCard({
  card,
  assignee,
  project,
  today,
  isSelected,
  isDragged,
  onOpen,
  onDragStart,
  onDragEnd,
  onMoveColumn,
}: TaskCardProps) {
  const button = useRef<HTMLButtonElement>(null);
  // The details that open beside the board may push its card out of sight.
  useEffect(() => {
    if (isSelected) button.current?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }, [isSelected]);

  function startDrag({ dataTransfer }: DragEvent) {
    dataTransfer.effectAllowed = 'move';
    dataTransfer.setData('text/plain', card.id);
    onDragStart(card);
  }

  function onKeyDown(press: KeyboardEvent) {
    if (!press.altKey || press.ctrlKey || press.metaKey || press.shiftKey) return;
    if (press.key !== 'ArrowLeft' && press.key !== 'ArrowRight') return;
    press.preventDefault();
    const isForward = (press.key === 'ArrowRight') === (document.documentElement.dir !== 'rtl');
    onMoveColumn(card, isForward ? 1 : -1);
  }

  return (
    <button
      ref={button}
      type="button"
      draggable
      {...{ [cardMark]: card.id }}
      data-dragged={isDragged || undefined}
      aria-pressed={isSelected}
      aria-keyshortcuts="Alt+ArrowLeft Alt+ArrowRight"
      className="tovrane-task-card"
      onClick={() => onOpen(card.id)}
      onKeyDown={onKeyDown}
      onDragStart={startDrag}
      onDragEnd={onDragEnd}
    >
      <span className="flex items-baseline gap-2">
        {project && <ProjectDot project={project} isNamed />}
        <span dir="auto" className="min-w-0 font-medium break-words">
          {card.title}
        </span>
      </span>
      {card.status === 'BLOCKED' && card.blockedReason && (
        <span dir="auto" className="line-clamp-2 text-sm text-warning-soft-foreground">
          {card.blockedReason}
        </span>
      )}
      <TaskFacts card={card} assignee={assignee} today={today} />
    </button>
  );
});
