// People, their bots and the groups that order them.
import { ApprovalModeSchema, AutoReviewRulesSchema } from '../agent';
import { BotStatusSchema } from '../enums';
import { CuidSchema, DateTimeSchema, HexColorSchema } from '../primitives';
import { ModelRefSchema } from '../providers';
import { z } from '../zod';

export const UserSchema = z.object({
  id: CuidSchema,
  name: z.string().min(1).max(200),
  email: z.email(),
  emailVerified: z.boolean(),
  image: z.string().nullable(),
  createdAt: DateTimeSchema,
  updatedAt: DateTimeSchema,
});
export type User = z.infer<typeof UserSchema>;

/** The mascots as which a bot can be drawn. */
export const AvatarShapeSchema = z.enum([
  'circle',
  'square',
  'polygon',
  'egg',
  'bulb',
  'cloud',
  'shield',
  'splat',
]);
export type AvatarShape = z.infer<typeof AvatarShapeSchema>;

export const BotSchema = z.object({
  /** MAIN is the person's main assistant, which the crew list shows first. */
  kind: z.enum(['STANDARD', 'MAIN']).default('STANDARD'),
  id: CuidSchema,
  userId: CuidSchema,
  name: z.string().min(1).max(64),
  role: z.string().min(1).max(128),
  avatarColor: HexColorSchema,
  /** Null until one is chosen: the shape then follows from the name. */
  avatarShape: AvatarShapeSchema.nullable(),
  /** An uploaded picture, which takes the mascot's place. */
  avatarUrl: z.string().nullable(),
  systemPrompt: z.string(),
  modelId: ModelRefSchema,
  /** Without one, the account's coding model applies, then the bot's own model. */
  codingModelId: CuidSchema.nullable().optional(),
  status: BotStatusSchema,
  sortOrder: z.int(),
  pinned: z.boolean(),
  hiddenFromSidebar: z.boolean(),
  autoReviewRules: AutoReviewRulesSchema,
  approvalMode: ApprovalModeSchema.default('AUTO'),
  /** Null is the speech provider's default voice. */
  voiceId: z.string().min(1).max(64).nullable().default(null),
  /** Bots that name the same computer share its files, browser and logins. */
  sandboxId: CuidSchema.nullable(),
  groupId: CuidSchema.nullable().default(null),
  createdAt: DateTimeSchema,
  updatedAt: DateTimeSchema,
});
export type Bot = z.infer<typeof BotSchema>;

export const BOT_GROUP_NAME_MAX = 64;
export const BOT_GROUP_INSTRUCTIONS_MAX = 8000;

export const BotGroupSchema = z.object({
  id: CuidSchema,
  userId: CuidSchema,
  name: z.string().min(1).max(BOT_GROUP_NAME_MAX),
  /** What every bot in the group reads. */
  instructions: z.string().max(BOT_GROUP_INSTRUCTIONS_MAX),
  sortOrder: z.int(),
  collapsed: z.boolean(),
  createdAt: DateTimeSchema,
  updatedAt: DateTimeSchema,
});
export type BotGroup = z.infer<typeof BotGroupSchema>;
