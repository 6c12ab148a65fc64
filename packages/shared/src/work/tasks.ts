import { CalendarDateSchema, CuidSchema, DateTimeSchema } from '../primitives';
import { z } from '../zod';
import { DoneCountSchema } from './fields';
import { RankSchema } from './ranks';

export const TaskStatusSchema = z.enum([
  'TODO',
  'IN_PROGRESS',
  'BLOCKED',
  'IN_REVIEW',
  'DONE',
  'CANCELLED',
]);
export type TaskStatus = z.infer<typeof TaskStatusSchema>;

/** Who created a task or a series: the person, or a bot. */
export const TaskOriginSchema = z.enum(['OPERATOR', 'BOT']);
export type TaskOrigin = z.infer<typeof TaskOriginSchema>;

export const TaskSchema = z.object({
  id: CuidSchema,
  userId: CuidSchema,
  /** Null is the Inbox. */
  projectId: CuidSchema.nullable(),
  goalId: CuidSchema.nullable(),
  /** Subtasks have none of their own. */
  parentId: CuidSchema.nullable(),
  title: z.string().min(1),
  brief: z.string().nullable(),
  status: TaskStatusSchema,
  blockedReason: z.string().nullable(),
  /** Null is the person's own task. */
  assigneeBotId: CuidSchema.nullable(),
  origin: TaskOriginSchema,
  /** The series of which this task is an occurrence. */
  seriesId: CuidSchema.nullable(),
  occursAt: DateTimeSchema.nullable(),
  /** The day of `occursAt` in the series' zone. */
  occursOn: CalendarDateSchema.nullable(),
  createdByBotId: CuidSchema.nullable(),
  dueOn: CalendarDateSchema.nullable(),
  /** Orders it among the tasks of its status, lowest first. */
  rank: RankSchema,
  startedAt: DateTimeSchema.nullable(),
  completedAt: DateTimeSchema.nullable(),
  createdAt: DateTimeSchema,
  updatedAt: DateTimeSchema,
});
export type Task = z.infer<typeof TaskSchema>;

/** How a series stands, as told on each of its occurrences. */
export const SeriesSummarySchema = z.object({
  /** Of the last five occurrences, leaving out the cancelled. */
  recent: DoneCountSchema,
  /** Older occurrences that are still open. */
  olderOpenCount: z.int().nonnegative(),
  /** The board shows only the newest occurrence. */
  newest: z.boolean(),
});
export type SeriesSummary = z.infer<typeof SeriesSummarySchema>;

export const TaskCardSchema = TaskSchema.extend({
  subtasks: DoneCountSchema,
  deliverableCount: z.int().nonnegative(),
  /** Null for a task that does not repeat. */
  series: SeriesSummarySchema.nullable(),
});
export type TaskCard = z.infer<typeof TaskCardSchema>;

/**
 * Opens the last line of the message that briefs a bot on a task. Its id follows, for
 * the bot to read: what a person sees ends before that line.
 */
export const TASK_ID_LINE_PREFIX = 'Task id: ';
