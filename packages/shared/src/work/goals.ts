/*
 * Defines the zod schemas for goals, both as they are read and as they are written, with the types
 * inferred from them. The read schemas grow by `extend`: the bare goal gains progress to become a
 * list item, and the list item gains tasks, routines, deliverables and usage to become the detail
 * answer. The bodies for creating and updating are built separately from the field schemas, which
 * trim titles and bound texts.
 */
import { RunStatusSchema } from '../enums';
import {
  CalendarDateSchema,
  CronSchema,
  CuidSchema,
  DateTimeSchema,
  TimezoneSchema,
} from '../primitives';
import { updateBody } from '../update-body';
import { z } from '../zod';
import { DeliverableViewSchema } from './deliverables';
import { DoneCountSchema, LongTextSchema, NO_USAGE, TitleSchema, WorkUsageSchema } from './fields';
import { TaskCardSchema } from './tasks';

export const GoalStatusSchema = z.enum(['ACTIVE', 'ACHIEVED', 'ABANDONED']);
export type GoalStatus = z.infer<typeof GoalStatusSchema>;

/**
 * `title` has no upper bound here, while the write bodies hold it to 200 characters, so reading
 * does not repeat the limit of writing.
 */
export const GoalSchema = z.object({
  id: CuidSchema,
  userId: CuidSchema,
  /** Null is a personal goal that stands alone. */
  projectId: CuidSchema.nullable(),
  title: z.string().min(1),
  /** The result that it aims at. */
  outcome: z.string().nullable(),
  targetOn: CalendarDateSchema.nullable(),
  status: GoalStatusSchema,
  closedAt: DateTimeSchema.nullable(),
  createdAt: DateTimeSchema,
  updatedAt: DateTimeSchema,
});
export type Goal = z.infer<typeof GoalSchema>;

/** How often a repeating task of a goal was done. */
export const SeriesRateSchema = z.object({
  seriesId: CuidSchema,
  title: z.string(),
  enabled: z.boolean(),
  rate: DoneCountSchema,
});
export type SeriesRate = z.infer<typeof SeriesRateSchema>;

export const GoalWithProgressSchema = GoalSchema.extend({
  progress: DoneCountSchema,
  series: z.array(SeriesRateSchema),
  routineCount: z.int().nonnegative(),
});
export type GoalWithProgress = z.infer<typeof GoalWithProgressSchema>;

/** A routine that works toward a goal. */
export const GoalRoutineSchema = z.object({
  id: CuidSchema,
  botId: CuidSchema,
  name: z.string(),
  cron: CronSchema,
  timezone: TimezoneSchema,
  enabled: z.boolean(),
  lastRunAt: DateTimeSchema.nullable(),
  lastStatus: RunStatusSchema.nullable(),
});
export type GoalRoutine = z.infer<typeof GoalRoutineSchema>;

/**
 * An absent filter is simply left out. `projectId` takes no null, so this query cannot ask for the
 * goals that stand alone.
 */
export const ListGoalsQuerySchema = z.object({
  status: GoalStatusSchema.optional(),
  projectId: CuidSchema.optional(),
});
export type ListGoalsQuery = z.infer<typeof ListGoalsQuerySchema>;

export const ListGoalsResponseSchema = z.array(GoalWithProgressSchema);

/**
 * An answer without `usage` parses to zero counts, so readers of the parsed value need no check
 * for it.
 */
export const GoalDetailResponseSchema = GoalWithProgressSchema.extend({
  tasks: z.array(TaskCardSchema),
  routines: z.array(GoalRoutineSchema),
  /** The newest 50. */
  deliverables: z.array(DeliverableViewSchema),
  /** Includes the runs of its routines. */
  usage: WorkUsageSchema.default(NO_USAGE),
});
export type GoalDetailResponse = z.infer<typeof GoalDetailResponseSchema>;

export const CreateGoalBodySchema = z.object({
  title: TitleSchema,
  outcome: LongTextSchema.nullish(),
  targetOn: CalendarDateSchema.nullish(),
  projectId: CuidSchema.nullish(),
});
export type CreateGoalBody = z.input<typeof CreateGoalBodySchema>;

/**
 * Null is a value for `outcome`, `targetOn` and `projectId`, but not for `title` or `status`.
 * `closedAt` is not among the fields, so a caller changes the status and cannot set the closing
 * time.
 */
export const UpdateGoalBodySchema = updateBody({
  title: TitleSchema,
  outcome: LongTextSchema.nullable(),
  targetOn: CalendarDateSchema.nullable(),
  projectId: CuidSchema.nullable(),
  status: GoalStatusSchema,
});
export type UpdateGoalBody = z.input<typeof UpdateGoalBodySchema>;
