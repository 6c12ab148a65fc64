// What a bot waits for, and what it did lately.
import { AgentTurnSchema } from '../models';
import { queryInteger } from '../query';
import { ApprovalRequestedPayloadSchema } from '../ws';
import { z } from '../zod';

export const ListApprovalsResponseSchema = z.array(ApprovalRequestedPayloadSchema);
export type ListApprovalsResponse = z.infer<typeof ListApprovalsResponseSchema>;

/**
 * The limit comes as text, so '100' is read as 100 and '0' is refused as below the range. Left
 * out, it becomes 20, which is why the input type has it as optional.
 */
export const ListTurnsQuerySchema = z.object({ limit: queryInteger(1, 100).default(20) });
export type ListTurnsQuery = z.input<typeof ListTurnsQuerySchema>;

export const TurnSummarySchema = AgentTurnSchema.extend({ stepCount: z.int().nonnegative() });
export type TurnSummary = z.infer<typeof TurnSummarySchema>;
