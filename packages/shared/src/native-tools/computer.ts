// A bot's computer: its files, processes and browser, and coding on it or on the person's own.
import { LocalConnectorHarnessIdSchema } from '../connectors';
import { z } from '../zod';

/**
 * Required wherever it is used: the tools that read, write or edit one file. The description is
 * the only guidance on its form, since the schema takes any string.
 */
const path = z.string().describe('Absolute, or relative to your own area.');
/**
 * Goes in under the key `path` in both search tools. When it is left out the parsed value is
 * undefined, and the default in the description is for the code that runs the search to apply.
 */
const searchedPath = z.string().optional().describe('Where to search; your own area if left out.');

/**
 * Has no description of its own, because each coding tool adds one. `describe` returns a new
 * schema, so the two texts do not overwrite each other while the limits stay shared.
 */
const codingGoal = z.string().min(1).max(8000);
/**
 * May be left out but not sent empty. The two coding tools give it different names and different
 * defaults: `cwd` means the bot's own area if missing, `relativeCwd` means ".".
 */
const codingFolder = z.string().min(1).max(512).optional();
/**
 * Spread into both `code_task` and `local_code_task`, so a change here alters both tools. An empty
 * string is refused in either field; a bot with nothing to say leaves the key out.
 */
const codingFields = {
  context: z
    .string()
    .min(1)
    .max(4000)
    .optional()
    .describe('Key file paths, conventions and earlier findings.'),
  verifyCommand: z
    .string()
    .min(1)
    .max(512)
    .optional()
    .describe('A command that checks the changes before the worker reports back.'),
};

/**
 * Ties clicking and typing to an earlier `browser_read`, which supplies the value. The schema
 * checks only that it is a string, so whether it still fits the page is for the code that handles
 * the call.
 */
const reference = z.string().describe('The exact reference from the latest browser_read.');

/**
 * Several tools depend on the result of another: `process_start` returns the `processId` that
 * `process_output` and `process_stop` take, and `list_local_connectors` supplies the `connectorId`
 * of a local coding task. Defaults such as 1800 seconds or 100 matches stand only in the
 * descriptions: parsing leaves a missing field undefined, so the text must agree with the code
 * that applies the default. These tools are spread last into `NativeToolInputs`, so a name already
 * used in another group would replace that entry.
 */
export const computerTools = {
  attach_file: z
    .object({
      path: z.string().describe('The absolute path of the file.'),
      note: z.string().optional().describe('One line to show with the file.'),
      taskId: z.string().optional(),
      goalId: z.string().optional(),
    })
    .describe('Without a task or goal, the file goes with the work that this turn came from.'),
  screenshot: z.object({}),

  shell: z.object({ command: z.string().describe('One shell command line.') }),

  fs_read: z.object({
    path,
    startLine: z.int().min(1).optional().describe('The first line to read, counted from 1.'),
    endLine: z.int().min(1).optional().describe('The last line to read, inclusive.'),
  }),
  fs_write: z.object({ path, content: z.string().describe('The whole new content.') }),
  fs_edit: z.object({
    path,
    oldText: z.string().min(1).describe('The exact text to replace, without line numbers.'),
    newText: z.string().describe('The replacement; empty deletes the text.'),
    replaceAll: z
      .boolean()
      .optional()
      .describe('Replaces every occurrence; otherwise there must be exactly one.'),
  }),
  fs_grep: z.object({
    pattern: z.string().min(1).describe('The text or regular expression to search for.'),
    path: searchedPath,
    glob: z.string().optional().describe('Searches only files whose names match.'),
    fixedStrings: z.boolean().optional().describe('Takes the pattern as literal text.'),
    caseSensitive: z.boolean().optional().describe('Smart case if left out.'),
    maxMatches: z.int().min(1).max(500).optional().describe('100 if left out.'),
  }),
  fs_glob: z.object({
    pattern: z.string().min(1).describe('A pattern for file names, which may span folders.'),
    path: searchedPath,
    maxResults: z.int().min(1).max(1000).optional().describe('200 if left out.'),
  }),

  process_start: z.object({
    command: z.string().min(1).describe('A shell command to start in the background.'),
    cwd: z.string().optional().describe('A folder of the workspace; your own area if left out.'),
    maxDurationSec: z
      .int()
      .min(10)
      .max(3600)
      .optional()
      .describe('Ends the process after this many seconds; 1800 if left out.'),
  }),
  process_output: z.object({
    processId: z
      .string()
      .min(1)
      .optional()
      .describe('As process_start returned it. Leave out to list your processes.'),
    offset: z.int().min(0).optional().describe('Where the previous output ended, in bytes.'),
    waitMs: z
      .int()
      .min(0)
      .max(30_000)
      .optional()
      .describe('How long to wait for output or the end; 5000 if left out.'),
  }),
  process_stop: z.object({ processId: z.string().min(1) }),

  code_task: z.object({
    goal: codingGoal.describe('The objective with its acceptance criteria and constraints.'),
    cwd: codingFolder.describe('A folder of the workspace; your own area if left out.'),
    ...codingFields,
  }),
  list_local_connectors: z.object({}),
  local_code_task: z.object({
    connectorId: z
      .string()
      .min(1)
      .max(64)
      .describe('An online connector, as list_local_connectors returned it.'),
    goal: codingGoal.describe(
      'The objective with its acceptance criteria, passed on word for word.',
    ),
    relativeCwd: codingFolder.describe('A folder inside the shared one; "." if left out.'),
    harness: LocalConnectorHarnessIdSchema.optional().describe(
      "One that the connector has; the connector's default if left out.",
    ),
    ...codingFields,
  }),

  browser_navigate: z.object({ url: z.string().describe('An absolute http or https address.') }),
  browser_read: z.object({}),
  browser_click: z.object({ reference }),
  browser_type: z.object({ reference, text: z.string() }),
};
