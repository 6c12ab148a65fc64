// Routines, as a person makes and changes them.
import { RoutineSchema } from '../models';
import { CalendarDateSchema, CuidSchema, JsonSchema } from '../primitives';
import { updateBody } from '../update-body';
import { z } from '../zod';

const TextSchema = z.string().min(1);

export const CreateRoutineBodySchema = z
  .object({
    botId: CuidSchema,
    name: TextSchema,
    cron: TextSchema,
    timezone: TextSchema.optional(),
    endsOn: CalendarDateSchema.nullish(),
    prompt: z.string().nullish(),
    skillId: CuidSchema.nullish(),
    skillParams: JsonSchema.nullish(),
    enabled: z.boolean().optional(),
    /** The goal that it works toward. */
    goalId: CuidSchema.nullish(),
  })
  // An empty prompt is none: forms send it beside the skill that was chosen instead.
  .refine(({ prompt, skillId }) => Boolean(prompt) !== Boolean(skillId), {
    error: 'exactly one of prompt or skillId must be set',
  });
export type CreateRoutineBody = z.input<typeof CreateRoutineBodySchema>;

export const UpdateRoutineBodySchema = updateBody({
  name: TextSchema,
  cron: TextSchema,
  timezone: TextSchema,
  endsOn: CalendarDateSchema.nullable(),
  prompt: z.string().nullable(),
  skillId: CuidSchema.nullable(),
  skillParams: JsonSchema.nullable(),
  enabled: z.boolean(),
  goalId: CuidSchema.nullable(),
});
export type UpdateRoutineBody = z.input<typeof UpdateRoutineBodySchema>;

export const ListRoutinesResponseSchema = z.array(RoutineSchema);
