import type { GoalWithProgress, SeriesRate } from '@tovrane/shared/work';
import type { Translate } from '../text/createTranslation';

type Progress = Pick<GoalWithProgress, 'progress'>;

/** Null for a goal without tasks. */
export const goalProgressText = ({ progress }: Progress, t: Translate): string | null =>
  progress.total === 0 ? null : t('work.goal.tasks', progress);

/** Null for a goal without tasks. */
export const goalPercent = ({ progress: { done, total } }: Progress): number | null =>
  total === 0 ? null : Math.round((done * 100) / total);

/** Every task is done, and nobody has said so of the goal. */
export const isGoalReadyToClose = ({
  status,
  progress: { done, total },
}: Pick<GoalWithProgress, 'status' | 'progress'>): boolean =>
  status === 'ACTIVE' && total > 0 && done === total;

export const goalRateText = ({ title, rate }: SeriesRate, t: Translate): string =>
  t('work.goal.rate', { title, ...rate });
