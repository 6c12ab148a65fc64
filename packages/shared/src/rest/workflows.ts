// Chains of messages that bots pass to each other, started by one of them.
import { CuidSchema } from '../primitives';
import { z } from '../zod';

export const WorkflowChainStatusSchema = z.enum(['ACTIVE', 'WRAPPING_UP', 'STOPPED', 'CLOSED']);
export type WorkflowChainStatus = z.infer<typeof WorkflowChainStatusSchema>;

/** A chain is no record: its id is longer than theirs may be. */
export const ChainIdSchema = z.string().min(1).max(128);

export const WorkflowChainSummarySchema = z.object({
  chainId: ChainIdSchema,
  status: WorkflowChainStatusSchema,
  rootBotId: CuidSchema,
  groupId: CuidSchema.nullable(),
  participantBotIds: z.array(CuidSchema),
  /** The bots at work in it now. */
  activeBotIds: z.array(CuidSchema),
  /** The bots whose answer a wrap-up waits for. */
  expectedOwners: z.array(CuidSchema),
  respondedOwners: z.array(CuidSchema),
  deadlineAt: z.string().nullable(),
  startedAt: z.string(),
});
export type WorkflowChainSummary = z.infer<typeof WorkflowChainSummarySchema>;

export const ListWorkflowsResponseSchema = z.object({
  chains: z.array(WorkflowChainSummarySchema),
});
export type ListWorkflowsResponse = z.infer<typeof ListWorkflowsResponseSchema>;

export const WorkflowControlBodySchema = z.strictObject({ chainId: ChainIdSchema.optional() });
export type WorkflowControlBody = z.input<typeof WorkflowControlBodySchema>;

export const StopWorkflowResponseSchema = z.object({
  chainId: ChainIdSchema,
  status: z.literal('STOPPED'),
  stoppedBotIds: z.array(CuidSchema),
  cancelledRuns: z.int().nonnegative(),
});
export type StopWorkflowResponse = z.infer<typeof StopWorkflowResponseSchema>;

export const WrapUpWorkflowResponseSchema = z.object({
  chainId: ChainIdSchema,
  status: z.enum(['WRAPPING_UP', 'CLOSED']),
  expectedOwners: z.array(CuidSchema),
  deadlineAt: z.string().nullable(),
  acknowledgedMessageId: z.string().min(1),
});
export type WrapUpWorkflowResponse = z.infer<typeof WrapUpWorkflowResponseSchema>;
