// Skills compiled from recordings, and their runs.
import { RunStatusSchema, SkillStatusSchema } from '../enums';
import {
  CuidSchema,
  DateTimeSchema,
  JsonSchema,
  JsonSchemaObjectSchema,
  SnakeCaseSchema,
} from '../primitives';
import { z } from '../zod';

/** What a skill does, in plain language. */
export const SkillStepsSchema = z.array(z.string().min(1).max(300)).max(30);

export const SkillSchema = z.object({
  id: CuidSchema,
  /** Null makes it every bot's. */
  botId: CuidSchema.nullable(),
  name: SnakeCaseSchema,
  description: z.string(),
  paramsSchema: JsonSchemaObjectSchema,
  steps: SkillStepsSchema,
  /** Written by a model: never trust it. */
  script: z.string(),
  version: z.int().positive(),
  /** A DRAFT cannot run until it is approved. */
  status: SkillStatusSchema,
  sourceRecordingId: CuidSchema.nullable(),
  createdAt: DateTimeSchema,
});
export type Skill = z.infer<typeof SkillSchema>;

export const SkillRunSchema = z.object({
  id: CuidSchema,
  skillId: CuidSchema,
  params: JsonSchema,
  status: RunStatusSchema,
  logs: z.string().nullable(),
  error: z.string().nullable(),
  startedAt: DateTimeSchema.nullable(),
  endedAt: DateTimeSchema.nullable(),
});
export type SkillRun = z.infer<typeof SkillRunSchema>;
