/*
 * Parses sample inputs with the tool schemas and checks what passes and what is refused. A table
 * holds one good and one bad input for each of several tools, mostly at the edge of a limit. The
 * other tests pin the list of tools that take an empty object, and the message and pattern of a
 * skill's name. Nothing is shared between tests but the schemas, so their order does not matter.
 */
import { expect, test } from 'vitest';
import { NativeToolInputs, type NativeToolName } from './native-tools';

/**
 * Takes `unknown` so that a test can pass an input that the schema's own type would not allow.
 * `safeParse` reports a refusal as a value instead of throwing.
 */
const accepts = (tool: NativeToolName, input: unknown) =>
  NativeToolInputs[tool].safeParse(input).success;

// In each row the second item must pass and the third must not. Scrolling 10 steps is the most
// allowed, so 11 fails; a process may be limited to 10 seconds but not to 9. "#fff" fails because
// a colour needs six hex digits.
test.each<[NativeToolName, object, object]>([
  ['mouse_scroll', { direction: 'up', amount: 10 }, { direction: 'up', amount: 11 }],
  ['process_start', { command: 'ls', maxDurationSec: 10 }, { command: 'ls', maxDurationSec: 9 }],
  ['process_output', { waitMs: 30_000 }, { offset: -1 }],
  ['fs_grep', { pattern: 'a', maxMatches: 500 }, { pattern: '' }],
  ['fs_glob', { pattern: 'a', maxResults: 1000 }, { pattern: 'a', maxResults: 1001 }],
  [
    'send_message',
    { toBot: 'Scout', content: 'a'.repeat(8000), taskId: null },
    { toBot: 'Scout', content: 'a'.repeat(8001) },
  ],
  ['edit_bot', { botId: 'scout', codingModelId: null }, { botId: 'scout', avatarColor: '#fff' }],
  [
    'local_code_task',
    { connectorId: 'c1', goal: 'Fix it', harness: 'custom' },
    { connectorId: 'c1', goal: 'Fix it', harness: 'other' },
  ],
  // A field that nobody listed is dropped by most tools and refused by some.
  ['task_create', { title: 'Call Ada', colour: 'red' }, { brief: 'No title' }],
  ['run_skill', { name: 'tidy_up', params: { days: 3 } }, { name: 'tidy_up', colour: 'red' }],
  [
    'install_template',
    { templateId: 't1', revision: '2' },
    { templateId: 't1', revision: '2', idempotencyKey: 'key-12345' },
  ],
])('%s takes %o and not %o', (tool, good, bad) => {
  // Both results are compared at once, so a failure shows which half of the row went wrong.
  expect([accepts(tool, good), accepts(tool, bad)]).toEqual([true, false]);
});

// The expected list is in order: work, screen, crew and computer tools, as `NativeToolInputs`
// spreads them. Moving a tool, or making its last required field optional, changes the result.
test('every tool that can do without fields takes an empty input', () => {
  const tools = Object.keys(NativeToolInputs) as NativeToolName[];
  expect(tools.filter((tool) => accepts(tool, {}))).toEqual([
    'search_templates',
    'task_list',
    'board_read',
    'capture_screen',
    'record_screen_start',
    'record_screen_stop',
    'keyboard',
    'memory_read',
    'screenshot',
    'process_output',
    'list_local_connectors',
    'browser_read',
  ]);
});

test('a skill is told how its name must look', () => {
  // The capital T and the hyphen both break the pattern; the other fields are valid, so the first
  // issue is the name's.
  const skill = { name: 'Tidy-up', description: 'Tidies up.', script: 'export {}' };
  expect(NativeToolInputs.save_skill.safeParse(skill).error?.issues[0]?.message).toBe(
    'snake_case: lower-case words joined by underscores',
  );
  // The tool's pattern fixes only the first character and the permitted ones, so doubled and
  // trailing underscores pass here, though `SnakeCaseSchema` refuses both.
  expect(accepts('save_skill', { ...skill, name: 'tidy__up_' })).toBe(true);
});
