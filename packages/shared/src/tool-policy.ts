// Approvals of tool calls, each bound to one call so that it cannot be spent on another.
import { GitChangeReviewSchema } from './github-git';
import { IdentityNameSchema, JsonSchema } from './primitives';
import { z } from './zod';

/** A draft prepares a change, a commit makes it final. */
export const ToolEffectSchema = z.enum(['read', 'draft', 'commit', 'unknown']);
export type ToolEffect = z.infer<typeof ToolEffectSchema>;

/** "identity-turn" covers a bot's unclassified actions on one browser login, for one turn. */
export const ApprovalScopeSchema = z.enum(['call', 'identity-turn']);
export type ApprovalScope = z.infer<typeof ApprovalScopeSchema>;

export const Sha256HexSchema = z.string().regex(/^[0-9a-f]{64}$/);

export const ApprovalBindingSchema = z
  .object({
    /** The tool that will run: a plugin's own tool, never the one that calls it. */
    toolName: z.string().min(1).max(128),
    effect: ToolEffectSchema,
    scope: ApprovalScopeSchema,
    /** Over the final arguments in canonical JSON (RFC 8785). */
    argsHash: Sha256HexSchema,
    /** Over the bot's grants and the credentials involved. */
    grantRevision: Sha256HexSchema,
    /** Over the skill version or plugin definition that the call resolves to. */
    resourceRevision: Sha256HexSchema.nullable(),
    /** Set for an action on the computer's screen. */
    seat: z
      .object({
        /** The login used; null on a private seat. */
        identity: IdentityNameSchema.nullable(),
        browserGeneration: z.int().nonnegative(),
      })
      .nullable(),
    commit: z
      .object({
        account: z.string().min(1).max(320),
        /** Sorted and without duplicates: the same recipients give the same digest. */
        destinations: z.array(z.string().min(1).max(2048)).min(1).max(500),
        contentRevision: Sha256HexSchema,
        review: GitChangeReviewSchema.optional(),
      })
      .nullable(),
  })
  .refine((binding) => (binding.commit !== null) === (binding.effect === 'commit'), {
    error: 'a commit binding is present exactly when the effect is commit',
    path: ['commit'],
  })
  .refine(
    ({ scope, effect, seat }) =>
      scope === 'call' || (effect === 'unknown' && seat !== null && seat.identity !== null),
    {
      error: 'the identity window covers unknown seat actions on a named login only',
      path: ['scope'],
    },
  );
export type ApprovalBinding = z.infer<typeof ApprovalBindingSchema>;

/** Why an approved call is refused all the same. */
export const ToolPolicyRefusalCodeSchema = z.enum(['APPROVAL_STALE', 'GRANT_REVOKED']);
export type ToolPolicyRefusalCode = z.infer<typeof ToolPolicyRefusalCodeSchema>;

export const ToolApprovalRequestSchema = z.strictObject({
  proposalId: z.string().min(1).max(128),
  toolCallId: z.string().min(1).max(128),
  botId: z.string().min(1).max(64),
  /** The run that the call interrupts. */
  runId: z.string().min(1).max(128),
  definitionName: z.string().min(1).max(64),
  toolName: z.string().min(1).max(128),
  args: JsonSchema,
  binding: ApprovalBindingSchema,
});
export type ToolApprovalRequest = z.infer<typeof ToolApprovalRequestSchema>;

export const ToolApprovalAnswerSchema = z.strictObject({
  approved: z.boolean(),
  reason: z.string().max(4000).optional(),
  /** The arguments as the person changed them, with which the call then runs. */
  editedArgs: JsonSchema.optional(),
});
export type ToolApprovalAnswer = z.infer<typeof ToolApprovalAnswerSchema>;
