import type { TaskStatus } from '@tovrane/shared/work';
import { TASK_MARKS } from './model/taskMarks';

/** Says at a glance how a task stands. The word for it stands beside. */
export function TaskStatusMark({ status }: { status: TaskStatus }) {
  const [Icon, colour] = TASK_MARKS[status];
  return <Icon aria-hidden className={`size-3.5 shrink-0 ${colour}`} />;
}
