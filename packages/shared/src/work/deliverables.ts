import { AttachmentSchema } from '../models';
import { CuidSchema, DateTimeSchema } from '../primitives';
import { QueryBooleanSchema, queryInteger } from '../query';
import { updateBody } from '../update-body';
import { z } from '../zod';
import { LongTextSchema, TitledRefSchema, TitleSchema } from './fields';

export const DeliverableKindSchema = z.enum(['FILE', 'LINK', 'MESSAGE']);
export type DeliverableKind = z.infer<typeof DeliverableKindSchema>;

export const DeliverableReviewStateSchema = z.enum(['READY', 'REVIEWED', 'ARCHIVED']);
export type DeliverableReviewState = z.infer<typeof DeliverableReviewStateSchema>;

export const DeliverableSchema = z.object({
  id: CuidSchema,
  userId: CuidSchema,
  kind: DeliverableKindSchema,
  title: z.string().min(1),
  summary: z.string().nullable(),
  /** Null for a link that the person recorded. */
  botId: CuidSchema.nullable(),
  attachmentId: CuidSchema.nullable(),
  /** The message that it comes from, or that it is. */
  messageId: CuidSchema.nullable(),
  url: z.string().nullable(),
  /** Where the file lies in the bot's workspace. */
  sourcePath: z.string().nullable(),
  taskId: CuidSchema.nullable(),
  goalId: CuidSchema.nullable(),
  /** Follows from the task or the goal. */
  projectId: CuidSchema.nullable(),
  reviewState: DeliverableReviewStateSchema.default('READY'),
  /** The newer version of the same file. */
  supersededById: CuidSchema.nullable().default(null),
  createdAt: DateTimeSchema,
});
export type Deliverable = z.infer<typeof DeliverableSchema>;

export const DeliverableViewSchema = DeliverableSchema.extend({
  /** Outlives the message that carried it, which then is null. */
  attachment: AttachmentSchema.extend({ messageId: CuidSchema.nullable() }).nullable(),
  task: TitledRefSchema.nullable(),
  goal: TitledRefSchema.nullable(),
  publisherName: z.string().nullish(),
  revisionNumber: z.int().positive().optional(),
});
export type DeliverableView = z.infer<typeof DeliverableViewSchema>;

export const ListDeliverablesQuerySchema = z.object({
  projectId: CuidSchema.optional(),
  goalId: CuidSchema.optional(),
  taskId: CuidSchema.optional(),
  botId: CuidSchema.optional(),
  attachmentId: CuidSchema.optional(),
  kind: DeliverableKindSchema.optional(),
  /** Only those filed under nothing. */
  unfiled: QueryBooleanSchema.optional(),
  /** Words in the title or the summary. */
  q: z.string().trim().min(1).max(200).optional(),
  /** The last item already received. */
  before: CuidSchema.optional(),
  limit: queryInteger(1, 100).default(50),
});
export type ListDeliverablesQuery = z.infer<typeof ListDeliverablesQuerySchema>;

export const ListDeliverablesResponseSchema = z.object({
  items: z.array(DeliverableViewSchema),
  /** The `before` of the next page, null on the last. */
  nextCursor: CuidSchema.nullable(),
  /** How many match on all pages. */
  total: z.int().nonnegative().default(0),
});
export type ListDeliverablesResponse = z.infer<typeof ListDeliverablesResponseSchema>;

const newDeliverableFields = {
  title: TitleSchema,
  summary: LongTextSchema.nullish(),
  taskId: CuidSchema.nullish(),
  goalId: CuidSchema.nullish(),
};

/** Files become deliverables only as bots attach them. */
export const CreateDeliverableBodySchema = z.discriminatedUnion('kind', [
  z.object({
    kind: z.literal('LINK'),
    url: z.url({ protocol: /^https?$/ }),
    ...newDeliverableFields,
  }),
  z.object({ kind: z.literal('MESSAGE'), messageId: CuidSchema, ...newDeliverableFields }),
]);
export type CreateDeliverableBody = z.input<typeof CreateDeliverableBodySchema>;

export const UpdateDeliverableBodySchema = updateBody({
  title: TitleSchema,
  summary: LongTextSchema.nullable(),
  taskId: CuidSchema.nullable(),
  goalId: CuidSchema.nullable(),
  projectId: CuidSchema.nullable(),
  reviewState: DeliverableReviewStateSchema,
});
export type UpdateDeliverableBody = z.input<typeof UpdateDeliverableBodySchema>;
