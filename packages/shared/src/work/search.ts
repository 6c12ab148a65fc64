// One search across the work and the conversations.
import { MessageAuthorSchema } from '../enums';
import { CuidSchema, DateTimeSchema, HexColorSchema } from '../primitives';
import { queryInteger, queryList } from '../query';
import { z } from '../zod';
import { DeliverableKindSchema } from './deliverables';
import { GoalStatusSchema } from './goals';
import { ProjectStatusSchema } from './projects';
import { TaskStatusSchema } from './tasks';

/**
 * The names are singular here, while the groups of the response are plural: "task" asks for
 * `tasks`.
 */
export const SearchTypeSchema = z.enum(['task', 'goal', 'project', 'deliverable', 'message']);
export type SearchType = z.infer<typeof SearchTypeSchema>;

/**
 * `q` is trimmed before its length is checked, so a search for spaces alone is refused. The limit
 * counts for each group and not for the whole answer: the default of 5 over five types allows up
 * to 25 hits.
 */
export const SearchQuerySchema = z.object({
  q: z.string().trim().min(1).max(200),
  /** Without it, every type. */
  types: queryList(SearchTypeSchema).optional(),
  botId: CuidSchema.optional(),
  projectId: CuidSchema.optional(),
  /** Hits in each group. */
  limit: queryInteger(1, 20).default(5),
});
/**
 * This is the type after parsing, in which `limit` is always set because the default has been
 * filled in.
 */
export type SearchQuery = z.infer<typeof SearchQuerySchema>;

/** A passage of the text that matched, with each match between "<<" and ">>". */
export const ExcerptSchema = z.string().nullable();
export type Excerpt = z.infer<typeof ExcerptSchema>;

/**
 * All five groups are required, so a search narrowed by `types` must still answer with an empty
 * list for the others. The hits differ in shape: a project has a `name` instead of a `title` and
 * carries no excerpt, and a message must have an excerpt, where the other groups allow null.
 */
export const SearchResponseSchema = z.object({
  tasks: z.array(
    z.object({
      id: CuidSchema,
      title: z.string(),
      status: TaskStatusSchema,
      assigneeBotId: CuidSchema.nullable(),
      projectId: CuidSchema.nullable(),
      excerpt: ExcerptSchema,
    }),
  ),
  goals: z.array(
    z.object({
      id: CuidSchema,
      title: z.string(),
      status: GoalStatusSchema,
      projectId: CuidSchema.nullable(),
      excerpt: ExcerptSchema,
    }),
  ),
  projects: z.array(
    z.object({
      id: CuidSchema,
      name: z.string(),
      color: HexColorSchema,
      status: ProjectStatusSchema,
    }),
  ),
  deliverables: z.array(
    z.object({
      id: CuidSchema,
      kind: DeliverableKindSchema,
      title: z.string(),
      botId: CuidSchema.nullable(),
      taskId: CuidSchema.nullable(),
      goalId: CuidSchema.nullable(),
      projectId: CuidSchema.nullable(),
      createdAt: DateTimeSchema,
      excerpt: ExcerptSchema,
    }),
  ),
  messages: z.array(
    z.object({
      id: CuidSchema,
      botId: CuidSchema,
      author: MessageAuthorSchema,
      createdAt: DateTimeSchema,
      excerpt: z.string(),
    }),
  ),
});
export type SearchResponse = z.infer<typeof SearchResponseSchema>;
