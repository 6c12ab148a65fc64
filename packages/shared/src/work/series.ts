// Tasks that repeat.
import {
  CalendarDateSchema,
  CronSchema,
  CuidSchema,
  DateTimeSchema,
  TimezoneSchema,
} from '../primitives';
import { updateBody } from '../update-body';
import { z } from '../zod';
import { LongTextSchema, TitleSchema } from './fields';
import { TaskCardSchema, TaskOriginSchema } from './tasks';

/**
 * What a caller gives to make a task repeat. The zone is required with the cron expression, which
 * names clock times but no zone. An absent or null `endsOn` sets no last day.
 */
export const RepeatSchema = z.object({
  cron: CronSchema,
  timezone: TimezoneSchema,
  endsOn: CalendarDateSchema.nullish(),
});
export type Repeat = z.infer<typeof RepeatSchema>;

export const TaskSeriesSchema = z.object({
  id: CuidSchema,
  userId: CuidSchema,
  title: z.string().min(1),
  brief: z.string().nullable(),
  assigneeBotId: CuidSchema.nullable(),
  projectId: CuidSchema.nullable(),
  goalId: CuidSchema.nullable(),
  cron: CronSchema,
  /** The zone of `cron` and of the days on which tasks occur. */
  timezone: TimezoneSchema,
  endsOn: CalendarDateSchema.nullable(),
  enabled: z.boolean(),
  lastFiredAt: DateTimeSchema.nullable(),
  origin: TaskOriginSchema,
  createdAt: DateTimeSchema,
  updatedAt: DateTimeSchema,
});
export type TaskSeries = z.infer<typeof TaskSeriesSchema>;

/**
 * The occurrences are full task cards, so each also carries its own summary of the series.
 */
export const TaskSeriesDetailResponseSchema = TaskSeriesSchema.extend({
  occurrences: z.array(TaskCardSchema),
});
export type TaskSeriesDetailResponse = z.infer<typeof TaskSeriesDetailResponseSchema>;

/**
 * `cron`, `timezone` and `endsOn` are fields of their own here, not a nested repeat as on
 * creation. `origin` and `lastFiredAt` are not taken, so a caller cannot rewrite who made the
 * series or when it last fired.
 */
export const UpdateTaskSeriesBodySchema = updateBody({
  title: TitleSchema,
  brief: LongTextSchema.nullable(),
  assigneeBotId: CuidSchema.nullable(),
  projectId: CuidSchema.nullable(),
  goalId: CuidSchema.nullable(),
  cron: CronSchema,
  timezone: TimezoneSchema,
  endsOn: CalendarDateSchema.nullable(),
  enabled: z.boolean(),
});
export type UpdateTaskSeriesBody = z.input<typeof UpdateTaskSeriesBodySchema>;
