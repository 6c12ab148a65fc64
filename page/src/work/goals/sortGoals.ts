import type { GoalWithProgress } from '@tovrane/shared/work';

type Ordered = Pick<GoalWithProgress, 'status' | 'targetOn' | 'createdAt'>;

/** What is still aimed at comes first, the nearest date before all others. */
export const sortGoals = <Goal extends Ordered>(goals: readonly Goal[]): Goal[] =>
  goals.toSorted(
    (a, b) =>
      Number(a.status !== 'ACTIVE') - Number(b.status !== 'ACTIVE') ||
      (a.targetOn ?? '9999').localeCompare(b.targetOn ?? '9999') ||
      a.createdAt.getTime() - b.createdAt.getTime(),
  );
