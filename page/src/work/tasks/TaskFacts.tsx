/*
 * Draws the line of small facts about one task: its assignee, counts of subtasks and deliverables,
 * its repetition, older open copies and a date. A fact with nothing to say gives no element, and
 * the line hides itself by empty:hidden when none is left. The counted facts go through Fact,
 * which gives screen readers one sentence in place of an icon and a figure.
 */
import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { TaskCard } from '@tovrane/shared/work';
import { ListChecks, Repeat } from 'lucide-react';
import type { ReactNode } from 'react';
import { BotStatusDot } from '../../avatar/BotStatusDot';
import type { Translate } from '../../text/createTranslation';
import { useT } from '../../text/translation';
import { BotName } from '../BotName';
import { seriesChipText } from './seriesChipText';
import { isOverdue, shortDateLabel } from '../taskDates';
import { WORK_VIEW_ICONS } from '../model/workIcons';

interface TaskFactsProps {
  card: TaskCard;
  assignee: BotWithSandbox | undefined;
  today: string;
}

/** All that a card says in small: who does it, how far it is, when it is due. */
export function TaskFacts({ card, assignee, today }: TaskFactsProps) {
  const t = useT();
  const { subtasks, deliverableCount, series } = card;
  const date = dateOf(card, today, t);
  // Null doesn't mean that the task stands alone: a card with a seriesId but no chip still gets
  // the repeat icon, under a general label.
  const chip = seriesChipText(card, t);
  // An idle bot gets no status dot, even while its task is in progress.
  const isAtWork = assignee && card.status === 'IN_PROGRESS' && assignee.status !== 'IDLE';
  return (
    <span className="flex flex-wrap items-center gap-x-2.5 gap-y-1 text-xs text-muted empty:hidden">
      {assignee && (
        <span className="flex items-center gap-1.5">
          <BotName bot={assignee} className="max-w-28" />
          {isAtWork && <BotStatusDot status={assignee.status} />}
        </span>
      )}
      {subtasks.total > 0 && (
        <Fact label={t('work.card.subtasks', subtasks)}>
          <ListChecks aria-hidden className="size-3.5" />
          {subtasks.done}/{subtasks.total}
        </Fact>
      )}
      {deliverableCount > 0 && (
        <Fact label={t('work.card.deliverables', { count: deliverableCount })}>
          <WORK_VIEW_ICONS.deliverables aria-hidden className="size-3.5" />
          {deliverableCount}
        </Fact>
      )}
      {(chip !== null || card.seriesId !== null) && (
        <Fact
          label={
            chip === null ? t('work.goalDetailsPane.recurring') : t('work.card.recurring', { chip })
          }
        >
          <Repeat aria-hidden className="size-3.5" />
          {chip}
        </Fact>
      )}
      {series !== null && series.olderOpenCount > 0 && (
        <span className="text-warning-soft-foreground">
          {t('work.card.olderOpen', { count: series.olderOpenCount })}
        </span>
      )}
      {date && <span className={date.isOverdue ? 'font-medium text-danger' : ''}>{date.text}</span>}
    </span>
  );
}

/**
 * A due date goes before the day of the occurrence, and a task without a due date never counts as
 * late. With neither date the result is falsy, so the caller must test it before it reads the
 * text.
 */
function dateOf(card: TaskCard, today: string, t: Translate) {
  if (card.dueOn === null) {
    return card.occursOn && { text: shortDateLabel(card.occursOn), isOverdue: false };
  }
  // One answer decides both the wording here and the colour in TaskFacts, so they can't disagree.
  const late = isOverdue(card, today);
  const date = shortDateLabel(card.dueOn);
  return { text: t(late ? 'work.card.overdue' : 'work.card.due', { date }), isOverdue: late };
}

/** Read out in words, seen as a picture and a figure. */
const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <span
    role="img"
    aria-label={label}
    title={label}
    className="flex items-center gap-1 tabular-nums"
  >
    {children}
  </span>
);
