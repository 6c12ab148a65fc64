// What a bot hands over at the end of a piece of work.
import { z } from '../zod';

const OwnerSchema = z.string().min(1).max(80);
const RecordIdSchema = z.string().min(1).max(128);
const SentenceSchema = z.string().min(1).max(300);

export const VisualHandoffItemStatusSchema = z.enum(['published', 'unpublished', 'superseded']);
export type VisualHandoffItemStatus = z.infer<typeof VisualHandoffItemStatusSchema>;

export const VisualHandoffItemSchema = z.strictObject({
  label: z.string().min(1).max(160),
  /** Where the result is kept: as a deliverable, a file, both or neither. */
  deliverableId: RecordIdSchema.optional(),
  attachmentId: RecordIdSchema.optional(),
  status: VisualHandoffItemStatusSchema.default('published'),
  owner: OwnerSchema.optional(),
  version: z.int().min(1).optional(),
  note: z.string().max(300).optional(),
});
export type VisualHandoffItem = z.infer<typeof VisualHandoffItemSchema>;

export const VisualHandoffOpenItemSchema = z.strictObject({
  item: z.string().min(1).max(240),
  owner: OwnerSchema.optional(),
  blocker: z.string().max(240).optional(),
});
export type VisualHandoffOpenItem = z.infer<typeof VisualHandoffOpenItemSchema>;

export const VisualDecisionOptionSchema = z.strictObject({
  label: z.string().min(1).max(100),
  /** Goes into the composer to be reviewed, and is never sent without the person. */
  replyText: z.string().min(1).max(1000),
});
export type VisualDecisionOption = z.infer<typeof VisualDecisionOptionSchema>;

export const VisualHandoffDecisionSchema = z.strictObject({
  id: z.string().min(1).max(64),
  question: SentenceSchema,
  recommendation: SentenceSchema.optional(),
  consequence: SentenceSchema.optional(),
  options: z.array(VisualDecisionOptionSchema).min(1).max(5),
});
export type VisualHandoffDecision = z.infer<typeof VisualHandoffDecisionSchema>;

export const VisualHandoffBlockSchema = z.strictObject({
  kind: z.literal('handoff'),
  revision: z.int().min(1).optional(),
  /** What was achieved. */
  outcome: z.string().min(1).max(600),
  readyToReview: z.array(VisualHandoffItemSchema).max(24).default([]),
  stillOpen: z.array(VisualHandoffOpenItemSchema).max(24).default([]),
  waitingOnYou: z.array(VisualHandoffDecisionSchema).max(12).default([]),
});
export type VisualHandoffBlock = z.infer<typeof VisualHandoffBlockSchema>;
