/*
 * Draws one goal as a single button that opens it. Progress, percentage and readiness are worked
 * out from the goal on each render; the card keeps no state, and the caller says whether it is
 * selected. Project, date, progress, series and routines each appear only when the goal has them.
 */
import { Chip, ProgressBar } from '@heroui/react';
import type { GoalWithProgress, ProjectWithCounts } from '@tovrane/shared/work';
import { Calendar, Repeat } from 'lucide-react';
import { useT } from '../../text/translation';
import { ProjectDot } from '../frame/ProjectDot';
import { WORK_CARD, workCardId } from '../frame/workCard';
import { goalPercent, goalProgressText, goalRateText, isGoalReadyToClose } from '../goalProgress';
import { shortDateLabel } from '../taskDates';

interface GoalCardProps {
  goal: GoalWithProgress;
  /**
   * Undefined leaves out both the dot and the name.
   */
  project: ProjectWithCounts | undefined;
  /**
   * Goes out as aria-pressed, which the shared card classes also use to mark the open card.
   */
  isSelected: boolean;
  onOpen(goalId: string): void;
}

/**
 * HTML allows only phrasing content in a button and nothing interactive, so the layout in here is
 * made of spans, and a further control cannot be nested in it.
 */
export function GoalCard({ goal, project, isSelected, onOpen }: GoalCardProps) {
  const t = useT();
  // Needs an ACTIVE goal with at least one task and all of them done: 3 of 3 is ready, 0 of 0 is
  // not. It adds the chip and turns the bar to the success colour.
  const isReady = isGoalReadyToClose(goal);
  // Null without tasks, which drops the bar and its text together.
  const progress = goalProgressText(goal, t);
  // The 0 never shows, as the percentage is null exactly when the progress text is. It is rounded:
  // 199 of 200 gives 99.5 and reads 100%, so readiness must not be judged by it.
  const percent = goalPercent(goal) ?? 0;
  // A goal that is not ACTIVE is dimmed but can still be opened, and a series that is not enabled
  // is still listed, in muted text. Titles and project names take their direction from their own
  // text.
  return (
    <button
      type="button"
      id={workCardId(goal.id)}
      aria-pressed={isSelected}
      data-goal-card={goal.id}
      onClick={() => onOpen(goal.id)}
      className={`${WORK_CARD} flex-col gap-3 p-4 ${goal.status === 'ACTIVE' ? '' : 'opacity-70'}`}
    >
      <span className="flex w-full items-start gap-2.5">
        {project && (
          <span className="flex h-5.5 items-center">
            <ProjectDot project={project} isNamed />
          </span>
        )}
        <span className="flex min-w-0 flex-1 flex-col gap-0.5">
          <span dir="auto" className="font-medium break-words">
            {goal.title}
          </span>
          <span className="flex flex-wrap items-center gap-x-3 text-sm text-muted empty:hidden">
            {goal.targetOn && (
              <span className="flex items-center gap-1.5">
                <Calendar aria-hidden className="size-3.5" />
                {shortDateLabel(goal.targetOn)}
              </span>
            )}
            {project && (
              <span dir="auto" className="truncate">
                {project.name}
              </span>
            )}
            {goal.status === 'ACHIEVED' && (
              <span className="text-success">{t('work.goalDetailsPane.achieved')}</span>
            )}
            {goal.status === 'ABANDONED' && <span>{t('work.goalDetailsPane.abandoned')}</span>}
          </span>
        </span>
        {isReady && (
          <Chip size="sm" variant="soft" color="success">
            {t('work.goalDetailsPane.readyToClose')}
          </Chip>
        )}
      </span>
      {progress && (
        <span className="flex w-full flex-col gap-1.5">
          <ProgressBar
            size="sm"
            aria-label={t('work.goal.progressLabel', { goal: goal.title })}
            value={percent}
            color={isReady ? 'success' : 'accent'}
          >
            <ProgressBar.Track>
              <ProgressBar.Fill />
            </ProgressBar.Track>
          </ProgressBar>
          <span className="text-xs text-muted tabular-nums">
            {progress} · {percent}%
          </span>
        </span>
      )}
      {goal.series.length > 0 && (
        <span className="flex flex-col gap-1 text-sm">
          {goal.series.map((series) => (
            <span
              key={series.seriesId}
              className={`flex items-center gap-1.5 ${series.enabled ? '' : 'text-muted'}`}
            >
              <Repeat aria-hidden className="size-3.5 shrink-0 text-muted" />
              <span className="min-w-0 break-words">{goalRateText(series, t)}</span>
            </span>
          ))}
        </span>
      )}
      {goal.routineCount > 0 && (
        <span className="text-sm text-muted">
          {t('work.goal.routines', { count: goal.routineCount })}
        </span>
      )}
    </button>
  );
}
