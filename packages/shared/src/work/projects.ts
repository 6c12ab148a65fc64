/*
 * Defines the zod schemas for projects as read, listed with counts, created and updated, with
 * their inferred types. The list item extends the bare project, while both write bodies share one
 * schema for the name, so a rename obeys the same rules as a creation.
 */
import { CuidSchema, DateTimeSchema, HexColorSchema } from '../primitives';
import { updateBody } from '../update-body';
import { z } from '../zod';
import { LongTextSchema } from './fields';

export const ProjectStatusSchema = z.enum(['ACTIVE', 'ARCHIVED']);
export type ProjectStatus = z.infer<typeof ProjectStatusSchema>;

export const ProjectSchema = z.object({
  id: CuidSchema,
  userId: CuidSchema,
  name: z.string().min(1),
  description: z.string().nullable(),
  color: HexColorSchema,
  status: ProjectStatusSchema,
  sortOrder: z.int(),
  createdAt: DateTimeSchema,
  updatedAt: DateTimeSchema,
});
export type Project = z.infer<typeof ProjectSchema>;

export const ProjectWithCountsSchema = ProjectSchema.extend({
  /** Subtasks are not counted. */
  openTaskCount: z.int().nonnegative(),
  goalCount: z.int().nonnegative(),
});
export type ProjectWithCounts = z.infer<typeof ProjectWithCountsSchema>;

export const ListProjectsQuerySchema = z.object({ status: ProjectStatusSchema.optional() });
export type ListProjectsQuery = z.infer<typeof ListProjectsQuerySchema>;

export const ListProjectsResponseSchema = z.array(ProjectWithCountsSchema);

export const PROJECT_NAME_MAX = 80;
/**
 * Trimming runs before the length checks: a name of spaces alone is refused as empty, and spaces
 * around 80 characters do no harm.
 */
const ProjectNameSchema = z.string().trim().min(1).max(PROJECT_NAME_MAX);

/**
 * Only the description may be left out or null. Status and sort order are not taken here, only on
 * update.
 */
export const CreateProjectBodySchema = z.object({
  name: ProjectNameSchema,
  description: LongTextSchema.nullish(),
  color: HexColorSchema,
});
export type CreateProjectBody = z.input<typeof CreateProjectBodySchema>;

export const UpdateProjectBodySchema = updateBody({
  name: ProjectNameSchema,
  description: LongTextSchema.nullable(),
  color: HexColorSchema,
  status: ProjectStatusSchema,
  sortOrder: z.int(),
});
export type UpdateProjectBody = z.input<typeof UpdateProjectBodySchema>;
