// Skills as they are listed, reviewed, revised and run.
import { SkillSchema } from '../models';
import { CuidSchema, JsonSchemaObjectSchema } from '../primitives';
import { updateBody } from '../update-body';
import { z } from '../zod';

export const ListSkillsQuerySchema = z.object({ botId: CuidSchema.optional() });
export type ListSkillsQuery = z.input<typeof ListSkillsQuerySchema>;

/**
 * Leaves out the script, so a list does not carry the code of every skill. Other fields added to
 * `SkillSchema` appear here by themselves.
 */
export const SkillSummarySchema = SkillSchema.omit({ script: true });
export type SkillSummary = z.infer<typeof SkillSummarySchema>;

export const ListSkillsResponseSchema = z.array(SkillSummarySchema);

/**
 * A description may be emptied, but a script must keep at least one character.
 */
export const UpdateSkillBodySchema = updateBody({
  script: z.string().min(1),
  description: z.string(),
  paramsSchema: JsonSchemaObjectSchema,
});
export type UpdateSkillBody = z.input<typeof UpdateSkillBodySchema>;

export const REVISE_SKILL_INSTRUCTION_MAX_LENGTH = 2000;

/**
 * The order matters: trimming comes first, so the limits apply to the trimmed text, and that is
 * also what parsing returns. Blanks alone become empty and are refused, and 2000 letters between
 * two blanks pass.
 */
export const ReviseSkillBodySchema = z.object({
  /** What should change, in the person's own words. */
  instruction: z.string().trim().min(1).max(REVISE_SKILL_INSTRUCTION_MAX_LENGTH),
});
export type ReviseSkillBody = z.input<typeof ReviseSkillBodySchema>;

export const RunSkillBodySchema = z.object({
  /** Shaped by the skill's `paramsSchema`. */
  params: JsonSchemaObjectSchema,
});
export type RunSkillBody = z.input<typeof RunSkillBodySchema>;

export const RunSkillResponseSchema = z.object({ runId: CuidSchema });
export type RunSkillResponse = z.infer<typeof RunSkillResponseSchema>;
