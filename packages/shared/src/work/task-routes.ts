// What the task routes take and answer.
import { CalendarDateSchema, CuidSchema, DateTimeSchema } from '../primitives';
import { QueryBooleanSchema, queryList } from '../query';
import { updateBody } from '../update-body';
import { z } from '../zod';
import { DeliverableViewSchema } from './deliverables';
import { LongTextSchema, NO_USAGE, TitleSchema, WorkUsageSchema } from './fields';
import { RankSchema } from './ranks';
import { RepeatSchema, TaskSeriesSchema } from './series';
import { TaskEventSchema } from './task-events';
import { TaskCardSchema, TaskStatusSchema, type Task } from './tasks';

export const StatusListQuerySchema = queryList(TaskStatusSchema);

export const ListTasksQuerySchema = z.object({
  projectId: CuidSchema.optional(),
  /** Only tasks in no project. */
  inbox: QueryBooleanSchema.optional(),
  goalId: CuidSchema.optional(),
  assigneeBotId: CuidSchema.optional(),
  /** Without it, all but the cancelled. */
  status: StatusListQuerySchema.optional(),
  /** Without it, no subtasks. */
  parentId: CuidSchema.optional(),
  seriesId: CuidSchema.optional(),
  occursFrom: CalendarDateSchema.optional(),
  occursThrough: CalendarDateSchema.optional(),
  /** Leaves out the tasks done before this instant. */
  doneSince: DateTimeSchema.optional(),
});
export type ListTasksQuery = z.infer<typeof ListTasksQuerySchema>;

/** Whether a list of tasks has this one in it. */
export function isTaskAskedFor(task: Task, query: ListTasksQuery): boolean {
  const { status, occursFrom, occursThrough, doneSince } = query;
  return (
    task.parentId === (query.parentId ?? null) &&
    (status ? status.includes(task.status) : task.status !== 'CANCELLED') &&
    (!query.inbox || task.projectId === null) &&
    (['projectId', 'goalId', 'assigneeBotId', 'seriesId'] as const).every(
      (field) => query[field] === undefined || query[field] === task[field],
    ) &&
    (!occursFrom || (task.occursOn !== null && task.occursOn >= occursFrom)) &&
    (!occursThrough || (task.occursOn !== null && task.occursOn <= occursThrough)) &&
    !(doneSince && task.status === 'DONE' && task.completedAt && task.completedAt < doneSince)
  );
}

export const ListTasksResponseSchema = z.array(TaskCardSchema);

export const TaskDetailResponseSchema = TaskCardSchema.extend({
  subtaskRows: z.array(TaskCardSchema),
  /** Newest first, at most 100. */
  events: z.array(TaskEventSchema),
  deliverables: z.array(DeliverableViewSchema),
  seriesRow: TaskSeriesSchema.nullable(),
  /** Where the assignee's conversation opens for this task; null is its end. */
  lastLinkedMessageId: CuidSchema.nullable(),
  /** Includes the subtasks. */
  usage: WorkUsageSchema.default(NO_USAGE),
});
export type TaskDetailResponse = z.infer<typeof TaskDetailResponseSchema>;

export const CreateTaskBodySchema = z.object({
  title: TitleSchema,
  brief: LongTextSchema.nullish(),
  projectId: CuidSchema.nullish(),
  goalId: CuidSchema.nullish(),
  parentId: CuidSchema.nullish(),
  assigneeBotId: CuidSchema.nullish(),
  dueOn: CalendarDateSchema.nullish(),
  /** Without it, the task goes to the top. */
  rank: RankSchema.optional(),
  repeat: RepeatSchema.optional(),
});
export type CreateTaskBody = z.input<typeof CreateTaskBodySchema>;

export const CreateTaskResponseSchema = z.object({
  /** Null while the first occurrence of a repeating task lies ahead. */
  task: TaskCardSchema.nullable(),
  series: TaskSeriesSchema.nullable(),
});
export type CreateTaskResponse = z.infer<typeof CreateTaskResponseSchema>;

export const UpdateTaskBodySchema = updateBody({
  title: TitleSchema,
  brief: LongTextSchema.nullable(),
  status: TaskStatusSchema,
  blockedReason: LongTextSchema.nullable(),
  assigneeBotId: CuidSchema.nullable(),
  projectId: CuidSchema.nullable(),
  goalId: CuidSchema.nullable(),
  dueOn: CalendarDateSchema.nullable(),
  rank: RankSchema,
});
export type UpdateTaskBody = z.input<typeof UpdateTaskBodySchema>;

/** Names one press of Start, so that a repeated request starts the task once. */
export const IdempotencyKeySchema = z.uuid();

export const StartTaskResponseSchema = z.object({
  /** The message that briefed the assignee. */
  messageId: CuidSchema,
});
export type StartTaskResponse = z.infer<typeof StartTaskResponseSchema>;

export const AddTaskNoteBodySchema = z.object({ text: z.string().trim().min(1).max(4000) });
export type AddTaskNoteBody = z.input<typeof AddTaskNoteBodySchema>;
