/*
 * Checks how tool names are turned into a kind, a source and a title, which calls count as making
 * something for the person, and the one-line status. The first two share a small registry, whose
 * entries can turn a bare name into that of a connected app or replace its title.
 */
import { expect, test } from 'vitest';
import { describeTool, toolStatusLine, type ToolRegistry } from './describeTool';
import { hasToolPreview } from './outputTools';

/**
 * The label of wordy is one character over the limit of 100, so that its title has to be cut.
 */
const registry: ToolRegistry = new Map([
  ['__notes', { origin: 'mcp', label: 'My notes' }],
  ['GMAIL_SEND_DRAFT', { origin: 'mcp', label: 'Send a draft' }],
  ['wordy', { origin: 'builtin', label: 'x'.repeat(101) }],
]);

// A leading “__” names no app, so __notes gets the general source. The name constructor must not
// find what each object inherits, and ends as generic.
test.each([
  ['gmail__GMAIL_SEND_EMAIL', 'connection', 'Gmail', 'Send email'],
  ['my-crm__update_lead', 'connection', 'My crm', 'Update lead'],
  ['__notes', 'connection', 'Connected app', 'My notes'],
  ['fs_read', 'file', 'File', 'Read a file'],
  ['browser_click', 'computer', 'Computer', 'Browser click'],
  ['task_create', 'work', 'Work', 'Task create'],
  ['constructor', 'generic', 'Activity', 'Constructor'],
  ['wordy', 'generic', 'Activity', `${'x'.repeat(100)}… (101 characters)`],
])('%s is told as %s, %s: %s', (name, kind, source, title) => {
  expect(describeTool(name, registry)).toEqual({ kind, source, title });
});

test('what a bot makes for the person is told from what it does on the way', () => {
  const made = [
    'present_visual',
    'preview_email',
    'googledocs__GOOGLEDOCS_CREATE_DOCUMENT',
    'gmail__gmail_send_email',
    'GMAIL_SEND_DRAFT',
  ];
  // GMAIL_SEND_EMAIL has a previewed action, but neither an app prefix nor a registry entry, so it
  // isn't taken for a connection.
  const done = ['fs_write', 'gmail__GMAIL_FETCH_EMAILS', 'GMAIL_SEND_EMAIL'];
  expect([...made, ...done].filter((toolName) => hasToolPreview({ toolName }, registry))).toEqual(
    made,
  );
});

test('a call is told in one line', () => {
  expect(toolStatusLine({ toolName: 'fs_read', status: 'running' })).toBe('Read a file (running)');
  // Without a status there is no call to tell of.
  expect(toolStatusLine({ toolName: 'fs_read' })).toBeNull();
});
