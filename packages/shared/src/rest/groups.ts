/*
 * Shapes how bot groups are listed, created and changed. Creation and update draw on the same name
 * and instructions schemas, so their limits stay in step.
 */
import { BOT_GROUP_INSTRUCTIONS_MAX, BOT_GROUP_NAME_MAX, BotGroupSchema } from '../models';
import { updateBody } from '../update-body';
import { z } from '../zod';

export const ListBotGroupsResponseSchema = z.array(BotGroupSchema);

/**
 * Trims first, so that a name of blanks counts as empty and is refused.
 */
const GroupNameSchema = z.string().trim().min(1).max(BOT_GROUP_NAME_MAX);
const GroupInstructionsSchema = z.string().max(BOT_GROUP_INSTRUCTIONS_MAX);

export const CreateBotGroupBodySchema = z.object({
  name: GroupNameSchema,
  instructions: GroupInstructionsSchema.optional(),
});
export type CreateBotGroupBody = z.input<typeof CreateBotGroupBodySchema>;

export const UpdateBotGroupBodySchema = updateBody({
  name: GroupNameSchema,
  instructions: GroupInstructionsSchema,
  sortOrder: z.int(),
  collapsed: z.boolean(),
});
export type UpdateBotGroupBody = z.input<typeof UpdateBotGroupBodySchema>;
