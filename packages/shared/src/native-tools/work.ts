// What a bot works on, whom it asks and what it leaves for later.
import { JsonSchemaObjectSchema } from '../primitives';
import { TemplateInstallBodySchema } from '../templates';
import { PresentVisualInputSchema } from '../visuals';
import { z } from '../zod';

/** The most characters of a message from one bot to another. */
export const MAX_CONTENT_CHARS = 8000;

// Of any length, unlike a record's own id: a wrong one is the tool's to answer.
const id = z.string();

/**
 * In `task_update`, a missing key keeps the old value, while null clears the assignee, project,
 * goal or repetition; the title, brief and status cannot be null. `taskId` of `send_message` has
 * three cases: an id names a task, a missing key means the current one, and null means none.
 * Message content may have exactly 8000 characters, but not 8001. `preview_email` is strict, so a
 * misspelt `bcc` fails instead of vanishing from the preview. Statuses, days, cron text and repeat
 * schedules are plain strings here, so their meaning is not checked by the parse.
 */
export const workTools = {
  search_templates: z.object({
    query: z.string().max(200).optional().describe('Words to look for in the template library.'),
  }),
  read_template: z.object({
    templateId: z.string().describe('The id of the template.'),
    goal: z
      .string()
      .max(1000)
      .optional()
      .describe('What the crew should help with, as the conversation tells.'),
    context: z
      .string()
      .max(4000)
      .optional()
      .describe('Business context to share with the crew. Nothing personal.'),
  }),
  // The orchestrator makes the key: a bot that repeats a call must not choose it.
  install_template: TemplateInstallBodySchema.omit({ idempotencyKey: true }),

  preview_email: z.strictObject({
    to: z.string().max(1000).describe('The recipients; empty while they are not decided.'),
    subject: z.string().max(1000),
    body: z.string().min(1).max(20_000).describe('The whole email as plain text.'),
    cc: z.array(z.string().max(320)).max(20).optional(),
    bcc: z.array(z.string().max(320)).max(20).optional(),
  }),
  present_visual: PresentVisualInputSchema,

  task_list: z.object({
    assignee: z.string().optional(),
    status: z.string().optional(),
    projectId: id.optional(),
    goalId: id.optional(),
    seriesId: id.optional().describe('Only occurrences of this recurring series.'),
    occursFrom: z.string().optional().describe('The first day of occurrence, inclusive.'),
    occursThrough: z.string().optional().describe('The last day of occurrence, inclusive.'),
  }),
  task_read: z.object({ taskId: id }),
  task_create: z.object({
    title: z.string(),
    brief: z.string().optional(),
    projectId: id.optional(),
    goalId: id.optional(),
    parentId: id.optional().describe('Makes it a subtask of this task.'),
    assignee: z.string().optional(),
    after: id.optional().describe('The task that the new one comes after.'),
    repeat: z.string().optional().describe('A repeat schedule; makes the task recurring.'),
  }),
  task_update: z
    .object({
      taskId: id,
      status: z.string().optional(),
      note: z.string().optional().describe('A note to add to the task.'),
      assignee: z.string().nullish().describe('Null leaves the task unassigned.'),
      title: z.string().optional(),
      brief: z.string().optional(),
      projectId: id.nullish(),
      goalId: id.nullish(),
      repeat: z.string().nullish().describe('A new repeat schedule; null ends the repetition.'),
    })
    .describe('Fields left out stay as they are.'),
  project_create: z.object({
    name: z.string(),
    goal: z.string().optional().describe('What the project is for.'),
  }),

  send_message: z.object({
    toBot: z.string().describe('A teammate, by name or id.'),
    content: z
      .string()
      .max(MAX_CONTENT_CHARS)
      .describe('Everything the teammate needs: it cannot see your work.'),
    taskId: z
      .string()
      .nullish()
      .describe(
        'The task that the message belongs to: your current one if left out, none if null.',
      ),
    expectReply: z
      .boolean()
      .optional()
      .describe('True if left out. False sends a notice that starts no turn.'),
  }),

  schedule_routine: z.object({
    name: z.string().min(1).max(80).describe('A short name that the person will recognise.'),
    cron: z.string().describe('Five fields: minute, hour, day of month, month, day of week.'),
    timezone: z
      .string()
      .optional()
      .describe("The IANA time zone of the schedule; the person's own if left out."),
    prompt: z
      .string()
      .min(1)
      .max(4000)
      .describe('What to do when the routine runs, addressed to yourself.'),
  }),
  cancel_routine: z.object({
    routine: z.string().min(1).describe("The routine's id or its exact name."),
  }),

  board_read: z.object({
    restore: z
      .boolean()
      .optional()
      .describe('True brings the board back from its history. Leave out to read it.'),
  }),
  board_add: z.object({
    entry: z.string().describe('What to append, such as a checklist line.'),
  }),
  board_update: z.object({
    find: z.string().describe('The exact text to replace, as board_read returned it.'),
    replace: z.string().describe('What takes its place; empty removes it.'),
  }),

  save_skill: z.object({
    name: z.string().regex(/^[a-z][a-z0-9_]*$/, {
      error: 'snake_case: lower-case words joined by underscores',
    }),
    description: z.string().describe('In a sentence or two: what it does and when to use it.'),
    paramsSchema: JsonSchemaObjectSchema.optional().describe(
      'The JSON Schema of its arguments; left out if it takes none.',
    ),
    script: z.string().describe("The whole source of the skill's module."),
  }),
};
