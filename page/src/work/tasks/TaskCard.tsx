import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { ProjectWithCounts, TaskCard as Card } from '@tovrane/shared/work';
import { dequal } from 'dequal/lite';
import { memo } from 'react';
import { ProjectDot } from '../frame/ProjectDot';
import { workCardId } from '../frame/workCard';
import { TaskFacts } from './TaskFacts';

interface TaskCardProps {
  card: Card;
  assignee: BotWithSandbox | undefined;
  project: ProjectWithCounts | undefined;
  today: string;
  isSelected: boolean;
  isDragged: boolean;
  onOpen(taskId: string): void;
}

const MARK = 'data-task-card';

/** Gives whether there is such a card. */
export function showCard(taskId: string): boolean {
  const card = document.getElementById(workCardId(taskId));
  card?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  return card !== null;
}

/** Every card in a part of the page, by its task. */
export const cardElements = (part: Element): Map<string, HTMLElement> =>
  new Map(
    [...part.querySelectorAll<HTMLElement>(`[${MARK}]`)].map((card) => [
      card.getAttribute(MARK)!,
      card,
    ]),
  );

/** The task on whose card something happened. */
export const taskIdOf = (target: EventTarget | null): string | null =>
  target instanceof Element ? (target.closest(`[${MARK}]`)?.getAttribute(MARK) ?? null) : null;

/** A task on the board, which sees to its being dragged and to its keys. */
// Compared by what they say: a list that is fetched again is made of new records.
export const TaskCard = memo(DrawnCard, dequal);

function DrawnCard({
  card,
  assignee,
  project,
  today,
  isSelected,
  isDragged,
  onOpen,
}: TaskCardProps) {
  return (
    <button
      type="button"
      draggable
      {...{ [MARK]: card.id }}
      id={workCardId(card.id)}
      data-dragged={isDragged || undefined}
      aria-pressed={isSelected}
      aria-keyshortcuts="Alt+ArrowLeft Alt+ArrowRight"
      className="tovrane-task-card"
      onClick={() => onOpen(card.id)}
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
}
