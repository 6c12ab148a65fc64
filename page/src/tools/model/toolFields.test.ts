import { expect, test } from 'vitest';
import { sandboxPathLabel, scalarInputFields } from './toolFields';

test('shows the first few plain arguments, and never a secret or a whole text', () => {
  const input = {
    Token: 'abc',
    body: 'Hello',
    cc: ['a@x.example'],
    target_path: '/srv/www',
    note: '/home/bot/agents/ada/notes.md',
    max_results: 5,
    dry: true,
    query: 'cranes',
    page: 2,
  };
  expect(scalarInputFields(input)).toEqual([
    { label: 'Target path', value: '/srv/www', isInternalPath: true },
    { label: 'Note', value: '/home/bot/agents/ada/notes.md', isInternalPath: true },
    { label: 'Max results', value: '5' },
    { label: 'Dry', value: 'true' },
    { label: 'Query', value: 'cranes' },
  ]);
  expect(scalarInputFields(['a'])).toEqual([]);
});

test.each([
  ['/home/bot/', 'workspace'],
  ['/home/bot/agents/abc/', 'workspace'],
  ['/home/bot/groups/abc', 'group folder'],
  ['/home/bot/shared', 'shared folder'],
  ['/home/bot/shared/plan.md', 'plan.md'],
  ['/home/bot/report\u202Efdp.exe', 'reportfdp.exe'],
  ['notes', 'notes'],
])('%s is called %s', (path, label) => {
  expect(sandboxPathLabel(path)).toBe(label);
});
