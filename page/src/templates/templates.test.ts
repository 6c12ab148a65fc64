/*
 * Walks the templates dialog through its steps and checks the tool and category lookups beside
 * them. Each step takes a state and returns one without changing the old, so a test can branch
 * twice from the same point, as with `asked` and `elsewhere`. Setups are kept by template id, and
 * their idempotency key tells whether two attempts count as the same one.
 */
import type { Template } from '@tovrane/shared/templates';
import { expect, test } from 'vitest';
import { INITIAL_BROWSE_STATE, filterTemplates, templateCategories } from './browseTemplates';
import { openedAt, templateSteps as steps, type TemplatesState } from './templatesState';
import { chosenServerIds, templateToolState, type TemplateConnections } from './templateTools';

const PREFILL = { goal: 'Sell more tea', context: 'A shop in Leith' };

const setupOf = (state: TemplatesState, id: string) => state.setups.get(id)!;

test('what is written for a crew, by a bot or the person, stays with that crew', () => {
  const opened = openedAt({ id: 'tea', setup: true, prefill: PREFILL });
  expect(opened.view).toEqual({ kind: 'setup', id: 'tea' });
  const other = steps.setUp(steps.open(opened, 'coffee'), 'coffee');
  expect(setupOf(other, 'coffee').draft).toEqual({ goal: '', context: '', serverIds: [] });
  // Only coffee's setup is written here. Going back to tea finds a setup that hasn't failed and
  // leaves it as it was, key included.
  const back = steps.setUp(steps.edit(other, 'coffee', { ...PREFILL, serverIds: [] }), 'tea');
  expect(setupOf(back, 'tea')).toEqual(setupOf(opened, 'tea'));
  expect(setupOf(back, 'tea').draft).toMatchObject(PREFILL);
});

test('a repeated attempt is the same one until something in it changes', () => {
  const opened = openedAt({ id: 'tea', setup: true });
  const failed = steps.failInstall(steps.startInstall(opened, 'tea'), 'tea');
  const setup = setupOf(opened, 'tea');
  const { draft, idempotencyKey } = setup;
  // Starting and failing spread the old setup, so its key survives for a retry.
  expect(setupOf(failed, 'tea')).toEqual({ ...setup, install: 'failed' });
  const changed = steps.edit(failed, 'tea', { ...draft, goal: 'T' });
  // Typing the old draft back does not bring the old key back: each edit makes a new setup, which
  // also clears the failure.
  const edited = setupOf(steps.edit(changed, 'tea', draft), 'tea');
  expect(edited).toMatchObject({ install: 'idle', draft });
  expect(edited.idempotencyKey).not.toBe(idempotencyKey);
});

test('the answer for one crew leaves whoever looks at another alone', () => {
  const asked = steps.startInstall(openedAt({ id: 'tea', setup: true }), 'tea');
  const elsewhere = steps.setUp(asked, 'coffee');
  const failed = steps.failInstall(elsewhere, 'tea');
  expect(setupOf(failed, 'coffee').install).toBe('idle');

  const installation = { id: 'i1' } as never;
  const tea = { id: 'tea', starterTask: 'Boil water.' };
  const added = steps.finishInstall(elsewhere, tea, installation);
  // The answer came while coffee was in view, so only tea's setup changes.
  expect(added.view).toEqual({ kind: 'setup', id: 'coffee' });
  // Nobody sets up the same crew twice without knowing.
  expect(steps.setUp(added, 'tea').view).toEqual({ kind: 'added', id: 'tea' });
  expect(setupOf(added, 'tea').added).toEqual({ installation, firstTask: 'Boil water.' });
  // With tea's own setup in view, the same answer moves the view on.
  expect(steps.finishInstall(asked, tea, installation).view.kind).toBe('added');
});

test('a crew gets no plugin that was disconnected meanwhile', () => {
  const opened = openedAt({ id: 'tea', setup: true });
  const draft = { ...setupOf(opened, 'tea').draft, serverIds: ['mail', 'notes'] };
  const chosen = steps.edit(opened, 'tea', draft);
  // `toBe`, as the very same state object comes back when no chosen plugin is lost; order and the
  // unchosen `maps` play no part.
  expect(steps.keepConnected(chosen, ['notes', 'mail', 'maps'])).toBe(chosen);
  const kept = setupOf(steps.keepConnected(chosen, ['notes']), 'tea');
  expect(kept.draft.serverIds).toEqual(['notes']);
  // A shorter choice is another draft, so it gets a key of its own.
  expect(kept.idempotencyKey).not.toBe(setupOf(chosen, 'tea').idempotencyKey);
});

const CONNECTIONS: TemplateConnections = {
  servers: [
    { id: 'mail', slug: 'google_mail', status: 'CONNECTED' },
    { id: 'notes', slug: 'notes', status: 'NEEDS_REAUTH' },
  ],
  directory: [{ slug: 'google-maps' }],
};

// Slugs are compared without case, dashes and underscores, so `Google-Mail` finds `google_mail`.
// An installed server decides first, the directory only after it; without a directory `fax` can't
// be ruled out and stays unknown.
test.each([
  ['Google-Mail', CONNECTIONS, 'connected'],
  ['notes', CONNECTIONS, 'reconnect'],
  ['googlemaps', CONNECTIONS, 'available'],
  ['fax', CONNECTIONS, 'unavailable'],
  ['fax', { ...CONNECTIONS, directory: undefined }, 'unknown'],
])('the tool %s is %3$s', (slug, connections, state) => {
  expect(templateToolState(slug, connections)).toBe(state);
});

test('a crew gets the plugins that show as chosen, and none while nobody knows of them', () => {
  const chosen = ['mail', 'notes', 'gone'];
  // `notes` is installed but not connected, and `gone` isn't installed.
  expect(chosenServerIds(chosen, CONNECTIONS)).toEqual(['mail']);
  expect(chosenServerIds(chosen, { ...CONNECTIONS, servers: undefined })).toEqual([]);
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
  // `Learning` belongs to a bot alone, so it isn't offered.
  expect(templateCategories(library)).toEqual(['Shop']);
  const shown = filterTemplates(library, {
    ...INITIAL_BROWSE_STATE,
    kind: 'bot',
    category: 'Shop',
  });
  // `tea` falls out by its kind, `tutor` by its category.
  expect(shown.map(({ id }) => id)).toEqual(['clerk']);
});
