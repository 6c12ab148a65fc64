import { Chip } from '@heroui/react';
import type { GoalDetailResponse } from '@tovrane/shared/work';
import { useLocale, useT } from '../../text/translation';
import { goalPercent, goalProgressText, isGoalReadyToClose } from '../goalProgress';
import { workUsageText } from '../workUsageText';

/** Where a goal stands, in one line. */
export function GoalStanding({ goal }: { goal: GoalDetailResponse }) {
  const t = useT();
  const progress = goalProgressText(goal, t);
  const usage = workUsageText(goal.usage, t);
  return (
    <p className="px-2 text-sm text-muted">
      <GoalStatus goal={goal} />
      {progress && ` ${t('work.goal.progress', { progress, percent: goalPercent(goal) ?? 0 })}`}
      {usage && ` ${t('work.goal.used', { usage })}`}
    </p>
  );
}

function GoalStatus({ goal }: { goal: GoalDetailResponse }) {
  const t = useT();
  const locale = useLocale();
  if (isGoalReadyToClose(goal)) {
    return (
      <Chip size="sm" color="success" variant="soft">
        {t('work.goalDetailsPane.readyToClose')}
      </Chip>
    );
  }
  if (goal.status === 'ACTIVE') return <span>{t('work.goalDetailsPane.active')}</span>;
  const closedOn = goal.closedAt && ` · ${goal.closedAt.toLocaleDateString(locale)}`;
  return goal.status === 'ACHIEVED' ? (
    <span className="text-success">
      {t('work.goalDetailsPane.achieved')}
      {closedOn}
    </span>
  ) : (
    <span>
      {t('work.goalDetailsPane.abandoned')}
      {closedOn}
    </span>
  );
}
