import type { Template } from '@tovrane/shared/templates';
import { expect, test } from 'vitest';
import { ALL_TEMPLATES, filterTemplates, templateCategories } from './browseTemplates';
import { openedAt, templateSteps as steps } from './templatesState';
import { templateToolState, type TemplateConnections } from './templateTools';

const PREFILL = { goal: 'Sell more tea', context: 'A shop in Leith' };

test('what a bot drafted for a crew stays with that crew', () => {
  const opened = openedAt({ id: 'tea', setup: true, prefill: PREFILL });
  expect(opened).toMatchObject({ view: { kind: 'setup', id: 'tea' }, draft: PREFILL });
  const again = steps.setUp(steps.open(opened, 'tea'), 'tea');
  expect(again).toMatchObject({ draft: PREFILL, idempotencyKey: opened.idempotencyKey });

  const other = steps.setUp(steps.open(opened, 'coffee'), 'coffee');
  expect(other.draft).toEqual({ goal: '', context: '', serverIds: [] });
  expect(other.idempotencyKey).not.toBe(opened.idempotencyKey);
});

test('a repeated attempt is the same one until something in it changes', () => {
  const opened = openedAt({ id: 'tea', setup: true });
  const failed = steps.failInstall(steps.startInstall(opened));
  expect(failed).toMatchObject({ install: 'failed', idempotencyKey: opened.idempotencyKey });
  const edited = steps.edit(steps.edit(failed, { ...failed.draft, goal: 'T' }), failed.draft);
  expect(edited).toMatchObject({ install: 'idle', draft: opened.draft });
  expect(edited.idempotencyKey).not.toBe(opened.idempotencyKey);
});

test('a crew gets no plugin that was disconnected meanwhile', () => {
  const opened = openedAt({ id: 'tea', setup: true });
  const chosen = steps.edit(opened, { ...opened.draft, serverIds: ['mail', 'notes'] });
  expect(steps.keepConnected(chosen, ['notes', 'mail', 'maps'])).toBe(chosen);
  const kept = steps.keepConnected(chosen, ['notes']);
  expect(kept.draft.serverIds).toEqual(['notes']);
  expect(kept.idempotencyKey).not.toBe(chosen.idempotencyKey);
});

const CONNECTIONS: TemplateConnections = {
  servers: [
    { id: 'mail', slug: 'google_mail', status: 'CONNECTED' },
    { id: 'notes', slug: 'notes', status: 'NEEDS_REAUTH' },
  ],
  directory: [{ slug: 'google-maps' }],
};

test.each([
  ['Google-Mail', CONNECTIONS, 'connected'],
  ['notes', CONNECTIONS, 'reconnect'],
  ['googlemaps', CONNECTIONS, 'available'],
  ['fax', CONNECTIONS, 'unavailable'],
  ['fax', { ...CONNECTIONS, directory: undefined }, 'unknown'],
])('the tool %s is %3$s', (slug, connections, state) => {
  expect(templateToolState(slug, connections)).toBe(state);
});

test('categories are those of the crews, and narrow down bots too', () => {
  const template = (id: string, kind: Template['kind'], category: string) =>
    ({
      id,
      kind,
      category,
      title: id,
      summary: '',
      outcomes: [],
      bots: [],
      tools: [],
    }) as unknown as Template;
  const library = [
    template('tea', 'crew', 'Shop'),
    template('clerk', 'bot', 'Shop'),
    template('tutor', 'bot', 'Learning'),
  ];
  expect(templateCategories(library)).toEqual(['Shop']);
  const shown = filterTemplates(library, { ...ALL_TEMPLATES, kind: 'bot', category: 'Shop' });
  expect(shown.map(({ id }) => id)).toEqual(['clerk']);
});
