/*
 * Shows tasks as a table in which only some rows are really in the page. The cards are put in
 * order once per change, useNearItems turns them into parts to draw, and each part becomes either
 * a task's row or an empty row that fills a gap. Clicking a row or its button reports the task
 * through onOpenTask; which task is selected is decided outside and comes back as selectedTaskId.
 */
import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { ProjectWithCounts, TaskCard } from '@tovrane/shared/work';
import { useMemo, useRef, useState } from 'react';
import { useNearItems } from '../../kit/useNearItems';
import { useT } from '../../text/translation';
import { BotName } from '../BotName';
import { ProjectDot } from '../frame/ProjectDot';
import { workCardId } from '../frame/workCard';
import { isOverdue, shortDateLabel } from '../taskDates';
import { TASK_STATUS_OPTIONS, taskStatusLabel } from '../model/taskStatus';
import { TaskStatusMark } from '../TaskStatusMark';
import { columnCards } from './board';

interface TaskListProps {
  cards: readonly TaskCard[];
  botById: ReadonlyMap<string, BotWithSandbox>;
  projectById: ReadonlyMap<string, ProjectWithCounts>;
  /**
   * Passed in, so that every row is judged overdue or not by the same day.
   */
  today: string;
  selectedTaskId: string | null;
  onOpenTask(taskId: string): void;
}

/**
 * Has to agree with the usualHeight given to useNearItems. In a table cell this is a least height,
 * so a title that wraps still makes its row taller.
 */
const CELL = 'h-[41px] px-3 py-2';

/** The tasks in lines, status after status. One that repeats has a line for each time. */
export function TaskList({
  cards,
  botById,
  projectById,
  today,
  selectedTaskId,
  onOpenTask,
}: TaskListProps) {
  const t = useT();
  const body = useRef<HTMLTableSectionElement>(null);
  // The row that focus entered last. It goes into alwaysDrawn because a row taken out of the page
  // while its button has focus would lose the keyboard's place. It isn't cleared on blur.
  const [focusedId, setFocusedId] = useState<string | null>(null);
  // Statuses follow TASK_STATUS_OPTIONS, and within one status columnCards sorts by rank and then
  // by creation, as on the board. The memo spares that sorting when only the focus or the
  // selection changes.
  const listed = useMemo(
    () => TASK_STATUS_OPTIONS.flatMap((status) => columnCards(cards, status)),
    [cards],
  );
  const parts = useNearItems(body, listed, {
    usualHeight: 41,
    alwaysDrawn: [focusedId, selectedTaskId],
  });
  // As rows may be absent from the page, the table states its full length and each row its place.
  // The heading is row 1, so the task at index 0 is row 2, and 30 tasks give a count of 31.
  return (
    // Of fixed widths: the columns must not follow the rows that happen to be near.
    <table
      aria-rowcount={listed.length + 1}
      className="mx-auto w-full max-w-[1160px] min-w-[56rem] table-fixed border-separate border-spacing-0 px-2 pb-4 text-sm"
    >
      <thead>
        <tr className="text-start text-xs text-muted">
          <Heading className="text-start" text={t('work.deliverablePane.task')} />
          <Heading className="w-36 text-start" text={t('work.taskDetailsPane.status')} />
          <Heading className="w-36 text-start" text={t('work.newTaskDialog.assignee')} />
          <Heading className="w-36 text-start" text={t('work.deliverablePane.project')} />
          <Heading className="w-28 text-start" text={t('work.newTaskDialog.due')} />
          <Heading className="w-28 text-end" text={t('work.tasksView.subtasks')} />
        </tr>
      </thead>
      <tbody ref={body}>
        {parts.map((part, position) => {
          const card = part.item;
          // A part without an item is a gap. One hidden row of its height stands in for the tasks
          // left out, which keeps the rows after it where they belong. It has no task id, so its
          // position serves as the key.
          if (!card) {
            return (
              <tr key={`gap ${position}`} aria-hidden style={{ height: part.height }}>
                <td colSpan={6} />
              </tr>
            );
          }
          return (
            // The button in the row does the same for the keyboard and for screen readers.
            <tr
              key={card.id}
              aria-rowindex={part.index + 2}
              data-selected={card.id === selectedTaskId || undefined}
              className="group cursor-(--cursor-interactive) *:border-b *:border-separator hover:*:bg-surface-secondary data-selected:*:bg-accent-soft"
              onFocus={() => setFocusedId(card.id)}
              onClick={() => onOpenTask(card.id)}
            >
              <td className={CELL}>
                <button
                  type="button"
                  id={workCardId(card.id)}
                  aria-pressed={card.id === selectedTaskId}
                  className="cursor-(--cursor-interactive) rounded-sm text-start font-medium wrap-anywhere outline-focus focus-visible:outline-2"
                  onClick={(press) => {
                    // Otherwise the click would go on to the row, whose own handler would open the
                    // task a second time.
                    press.stopPropagation();
                    onOpenTask(card.id);
                  }}
                >
                  {card.title}
                </button>
                {card.occursOn && (
                  <span className="ms-2 text-xs text-muted">{shortDateLabel(card.occursOn)}</span>
                )}
              </td>
              <td className={CELL}>
                <span className="flex items-center gap-1.5">
                  <TaskStatusMark status={card.status} />
                  {taskStatusLabel(card.status, t)}
                </span>
              </td>
              <td className={CELL}>
                <Assignee card={card} botById={botById} />
              </td>
              <td className={CELL}>
                <Project card={card} projectById={projectById} />
              </td>
              <td className={`${CELL} ${isOverdue(card, today) ? 'text-danger' : ''}`}>
                {card.dueOn && shortDateLabel(card.dueOn)}
              </td>
              <td className={`${CELL} text-end text-muted tabular-nums`}>
                {card.subtasks.total > 0 && `${card.subtasks.done}/${card.subtasks.total}`}
              </td>
            </tr>
          );
        })}
      </tbody>
    </table>
  );
}

const Heading = ({ text, className }: { text: string; className: string }) => (
  <th
    scope="col"
    className={`sticky top-0 z-1 border-b border-border bg-surface px-3 py-2 font-medium ${className}`}
  >
    {text}
  </th>
);

/**
 * Tells two kinds of absence apart: no bot id means that the task is the user's own, while an id
 * that botById doesn't hold is shown as unknown.
 */
function Assignee({ card, botById }: Pick<TaskListProps, 'botById'> & { card: TaskCard }) {
  const t = useT();
  if (card.assigneeBotId === null) return t('work.tasksView.you');
  const bot = botById.get(card.assigneeBotId);
  return bot ? <BotName bot={bot} /> : t('work.boardState.unknown');
}

/**
 * A task without a project belongs to the inbox. A project id that the map lacks is shown as
 * unknown instead, so it isn't mistaken for an inbox task.
 */
function Project({ card, projectById }: Pick<TaskListProps, 'projectById'> & { card: TaskCard }) {
  const t = useT();
  if (card.projectId === null)
    return <span className="text-muted">{t('work.tasksView.inbox')}</span>;
  const project = projectById.get(card.projectId);
  if (!project) return t('work.boardState.unknown');
  return (
    <span className="flex items-center gap-2">
      <ProjectDot project={project} />
      <span dir="auto" className="truncate">
        {project.name}
      </span>
    </span>
  );
}
