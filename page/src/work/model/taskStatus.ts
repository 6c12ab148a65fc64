import { TaskStatusSchema, type TaskStatus } from '@tovrane/shared/work';
import type { Translate } from '../../text/createTranslation';
import type { MessageKey } from '../../text/messages';

/** The columns of the board, in reading direction. What was cancelled is in none. */
export const BOARD_STATUSES = ['TODO', 'IN_PROGRESS', 'BLOCKED', 'IN_REVIEW', 'DONE'] as const;
export type BoardStatus = (typeof BOARD_STATUSES)[number];

export const TASK_STATUS_OPTIONS = TaskStatusSchema.options;

const TASK_STATUS_LABELS: Record<TaskStatus, MessageKey> = {
  TODO: 'work.status.todo',
  IN_PROGRESS: 'work.status.inProgress',
  BLOCKED: 'work.status.blocked',
  IN_REVIEW: 'work.status.review',
  DONE: 'work.status.done',
  CANCELLED: 'work.status.cancelled',
};

export const taskStatusLabel = (status: TaskStatus, t: Translate): string =>
  t(TASK_STATUS_LABELS[status]);
