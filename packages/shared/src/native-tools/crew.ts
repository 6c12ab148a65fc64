// The bots that a bot makes, what it remembers and the skills it runs.
import { JsonSchemaObjectSchema } from '../primitives';
import { z } from '../zod';

/**
 * A plain object of fields, not a schema, so that `create_bot` can use it as it is and `edit_bot`
 * can make each field optional. A field added here reaches both tools.
 */
const profileFields = {
  name: z.string().min(1).max(64),
  role: z.string().min(1).max(128).describe('What the bot does in the crew.'),
  systemPrompt: z.string().describe('Who the bot is, what it is good at and how it behaves.'),
  modelId: z.string().optional().describe('The default model if left out.'),
  avatarColor: z
    .string()
    .regex(/^#[0-9a-fA-F]{6}$/)
    .optional(),
};

/**
 * Has no default, so `remember` fails without one of these words. The description tells the bot
 * how to treat the kinds that need special care.
 */
const KIND = z
  .enum(['preference', 'convention', 'fact', 'decision', 'task_state', 'resource'])
  .describe(
    'A decision gives its reasons in detail; a task_state is replaced as the work moves on; a resource says where to read something instead of copying it.',
  );

/**
 * Required as well: a bot has to decide for each fact whether it concerns the whole workspace or
 * only itself.
 */
const SCOPE = z
  .enum(['workspace', 'mine'])
  .describe(
    '"workspace" if it is true whichever bot is asked, "mine" if it is about your own role and work.',
  );

/**
 * In `edit_bot`, `partial()` makes the profile fields optional and `.shape` gives them back for
 * spreading, while `botId` stays required. For `codingModelId`, a missing key and null differ: the
 * first keeps the present choice, the second clears it. A missing `detail` parses to an empty
 * string, so code after the parse need not handle undefined. `run_skill` is strict, so a misspelt
 * `params` is refused instead of being dropped without notice.
 */
export const crewTools = {
  create_bot: z.object(profileFields),
  edit_bot: z
    .object({
      ...z.object(profileFields).partial().shape,
      botId: z.string(),
      codingModelId: z
        .string()
        .nullish()
        .describe(
          "The model of its coding tasks. Null takes the account's coding model, else the bot's own.",
        ),
      pinned: z.boolean().optional(),
      hiddenFromSidebar: z.boolean().optional(),
    })
    .describe('Fields left out stay as they are.'),
  delete_bot: z.object({ botId: z.string() }),

  memory_read: z.object({}),
  remember: z.object({
    fact: z.string().describe('One fact that can be understood by itself.'),
    kind: KIND,
    scope: SCOPE,
    detail: z
      .string()
      .default('')
      .describe('For a decision: why it was taken and what would reopen it.'),
  }),
  memory_search: z.object({
    query: z.string().describe('What to look for, in plain words without search operators.'),
  }),
  forget: z.object({
    fact: z.string().describe('The exact text of the entry, as memory_read returned it.'),
  }),

  run_skill: z.strictObject({
    name: z.string(),
    params: JsonSchemaObjectSchema.optional().describe("Arguments that fit the skill's schema."),
  }),
};
