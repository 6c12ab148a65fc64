// The crew as the orchestrator lists it, and how its bots are changed.
import { ApprovalModeSchema, AutoReviewRulesSchema } from '../agent';
import { AvatarShapeSchema, BotSchema, SandboxSchema } from '../models';
import { CuidSchema, DateTimeSchema, HexColorSchema } from '../primitives';
import { ModelRefSchema } from '../providers';
import { updateBody } from '../update-body';
import { z } from '../zod';

/** The newest thing said in a bot's thread. */
export const ThreadPreviewSchema = z.object({ text: z.string(), createdAt: DateTimeSchema });
export type ThreadPreview = z.infer<typeof ThreadPreviewSchema>;

export const BotThreadSchema = z.object({
  /** What the chat's history is asked for by. */
  id: CuidSchema,
  /** Null when nothing has been said yet. */
  preview: ThreadPreviewSchema.nullable().default(null),
});
export type BotThread = z.infer<typeof BotThreadSchema>;

/** One row of the crew. */
export const BotWithSandboxSchema = BotSchema.extend({
  /** Null when the bot has no computer. */
  sandbox: SandboxSchema.nullable(),
  /** Null only when a migration by hand has lost the conversation. */
  thread: BotThreadSchema.nullable(),
  /** The bot's own messages that the person has not read yet. */
  unreadCount: z.int().nonnegative().default(0),
});
export type BotWithSandbox = z.infer<typeof BotWithSandboxSchema>;

export const ListBotsResponseSchema = z.array(BotWithSandboxSchema);

const { name, role } = BotSchema.shape;

export const CreateBotBodySchema = z.object({
  name,
  role,
  avatarColor: HexColorSchema,
  avatarShape: AvatarShapeSchema.optional(),
  systemPrompt: z.string(),
  modelId: ModelRefSchema.optional(),
  codingModelId: CuidSchema.nullish(),
  autoReviewRules: AutoReviewRulesSchema.optional(),
  approvalMode: ApprovalModeSchema.optional(),
});
export type CreateBotBody = z.input<typeof CreateBotBodySchema>;

export const UpdateBotBodySchema = updateBody({
  name,
  role,
  avatarColor: HexColorSchema,
  avatarShape: AvatarShapeSchema,
  systemPrompt: z.string(),
  modelId: ModelRefSchema,
  /** Null takes over the account's coding model. */
  codingModelId: CuidSchema.nullable(),
  sortOrder: z.int(),
  pinned: z.boolean(),
  hiddenFromSidebar: z.boolean(),
  autoReviewRules: AutoReviewRulesSchema,
  approvalMode: ApprovalModeSchema,
  /** Null takes the bot out of every group. */
  groupId: CuidSchema.nullable(),
  /** Null is the speech provider's default voice. */
  voiceId: z.string().min(1).max(64).nullable(),
});
export type UpdateBotBody = z.input<typeof UpdateBotBodySchema>;

/** Marks everything read, or with `unread` the bot as unread again. */
export const MarkBotReadBodySchema = z.object({ unread: z.boolean().optional() });
export type MarkBotReadBody = z.input<typeof MarkBotReadBodySchema>;

export const MarkBotReadResponseSchema = z.object({ unreadCount: z.int().nonnegative() });
export type MarkBotReadResponse = z.infer<typeof MarkBotReadResponseSchema>;
