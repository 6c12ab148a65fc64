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

/** How a task stands, at a glance. */
export const TASK_MARKS: Record<TaskStatus, [Icon: LucideIcon, colour: string]> = {
  TODO: [Circle, 'text-muted'],
  IN_PROGRESS: [CircleDotDashed, 'text-accent'],
  BLOCKED: [CirclePause, 'text-warning'],
  IN_REVIEW: [CircleEllipsis, 'text-accent'],
  DONE: [CircleCheck, 'text-success'],
  CANCELLED: [CircleSlash, 'text-muted'],
};
