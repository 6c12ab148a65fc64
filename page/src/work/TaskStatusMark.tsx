import type { TaskStatus } from '@tovrane/shared/work';
import {
  Circle,
  CircleCheck,
  CircleDotDashed,
  CircleEllipsis,
  CirclePause,
  CircleSlash,
  type LucideIcon,
} from 'lucide-react';

const MARKS: Record<TaskStatus, [Icon: LucideIcon, colour: string]> = {
  TODO: [Circle, 'text-muted'],
  IN_PROGRESS: [CircleDotDashed, 'text-accent'],
  BLOCKED: [CirclePause, 'text-warning'],
  IN_REVIEW: [CircleEllipsis, 'text-accent'],
  DONE: [CircleCheck, 'text-success'],
  CANCELLED: [CircleSlash, 'text-muted'],
};

/** Says at a glance how a task stands. The word for it stands beside. */
export function TaskStatusMark({ status }: { status: TaskStatus }) {
  const [Icon, colour] = MARKS[status];
  return <Icon aria-hidden className={`size-3.5 shrink-0 ${colour}`} />;
}
