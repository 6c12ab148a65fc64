// What a bot does on a schedule.
import { RoutineOriginSchema, RunStatusSchema } from '../enums';
import { CronSchema, CuidSchema, DateTimeSchema, JsonSchema, TimezoneSchema } from '../primitives';
import { z } from '../zod';

/** A prompt or a skill that a bot runs on a schedule. */
export const RoutineSchema = z
  .object({
    id: CuidSchema,
    botId: CuidSchema,
    name: z.string().min(1),
    cron: CronSchema,
    /** The zone of both `cron` and `endsOn`. */
    timezone: TimezoneSchema,
    /** A day, as in 2026-03-01. */
    endsOn: z
      .string()
      .regex(/^\d{4}-\d{2}-\d{2}$/)
      .nullable(),
    prompt: z.string().nullable(),
    skillId: CuidSchema.nullable(),
    skillParams: JsonSchema.nullable(),
    enabled: z.boolean(),
    lastRunAt: DateTimeSchema.nullable(),
    lastStatus: RunStatusSchema.nullable(),
    origin: RoutineOriginSchema,
    /** The goal that it works toward. */
    goalId: CuidSchema.nullable().default(null),
  })
  .refine((routine) => (routine.prompt === null) !== (routine.skillId === null), {
    error: 'exactly one of prompt or skillId must be set',
  });
export type Routine = z.infer<typeof RoutineSchema>;
