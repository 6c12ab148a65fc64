/*
 * Covers what the template schemas fill in or refuse and how the browser's search matches. One
 * parsed template serves the first tests, and one minimal installation body serves the rest.
 */
import { describe, expect, test } from 'vitest';
import { TemplateInstallBodySchema, TemplateSchema, templateMatchesQuery } from './templates';

const template = TemplateSchema.parse({
  id: 'launch-crew',
  revision: '3',
  kind: 'crew',
  title: 'Launch crew',
  category: 'Marketing',
  summary: 'Plans and writes a launch',
  outcomes: ['A launch plan'],
  inputs: ['A product'],
  examples: [],
  tools: [{ slug: 'notes', label: 'Notebook', required: false }],
  bots: [
    {
      key: 'editor',
      name: 'Ida',
      role: 'Editor',
      summary: 'Keeps the tone',
      systemPrompt: '',
      avatarColor: '#3366ff',
      avatarShape: 'egg',
      toolSlugs: ['notes'],
    },
  ],
  handoff: [],
  starterTask: 'Draft the announcement',
  routineSuggestion: '',
});

// The fixture leaves these three lists out, so their defaults supply them at parsing.
test('a template from a list has no connections and no installations', () => {
  expect(template).toMatchObject({ memberOf: [], connections: [], installations: [] });
});

// A blank query has no words and matches everything. "note" is found inside the label "Notebook".
// "launch cooking" fails because each word must occur, and "announcement" stands only in
// starterTask, which is not searched.
test.each([
  ['  ', true],
  ['IDA launch', true],
  ['note', true],
  ['launch cooking', false],
  ['announcement', false],
])('whether "%s" finds the template: %s', (query, found) => {
  expect(templateMatchesQuery(template, query)).toBe(found);
});

describe('an installation', () => {
  const body = { templateId: 'launch-crew', revision: '3', idempotencyKey: 'k'.repeat(8) };

  test('needs neither goal, context nor connections', () => {
    expect(TemplateInstallBodySchema.parse(body)).toEqual({
      ...body,
      goal: '',
      context: '',
      serverIds: [],
    });
  });

  // Seven characters and 1001 characters each miss their limit by one; "copies" is refused as an
  // unknown key.
  test.each([{ idempotencyKey: 'k'.repeat(7) }, { goal: 'g'.repeat(1001) }, { copies: 2 }])(
    'is refused with %o',
    (wrong) => {
      expect(TemplateInstallBodySchema.safeParse({ ...body, ...wrong }).success).toBe(false);
    },
  );
});
