/*
 * Exercises the plugin helpers without a server or a rendered page: how rows are joined, filtered
 * and sorted, and what texts, monograms and install bodies come out. Small builders make directory
 * entries and servers, and each test overrides only the fields that it is about.
 */
import type { McpDirectoryEntry, McpServerSummary } from '@tovrane/shared/rest';
import { expect, test } from 'vitest';
import { translate } from '../text/translation';
import { customPluginInstallBody, validateCustomPluginForm } from './customPlugin';
import { pluginMonogram } from './pluginMonogram';
import { filterPlugins, pluginCategoryOptions, pluginRows } from './pluginRows';
import { pluginsSummaryText, pluginStatusPresentation } from './pluginTexts';

const entry = (slug: string, category: string | null = null): McpDirectoryEntry => ({
  name: slug,
  slug,
  category,
  iconUrl: null,
  authType: 'NONE',
});
/**
 * The changes are spread last so that they win over the defaults. The cast is needed because
 * spreading a Partial may leave required fields undefined as far as the compiler knows.
 */
const server = (id: string, slug: string, changes: Partial<McpServerSummary> = {}) =>
  ({
    ...entry(slug),
    id,
    backend: 'DIRECT',
    status: 'CONNECTED',
    toolCount: 0,
    ...changes,
  }) as McpServerSummary;

test('the directory comes first, with what is installed, and then the servers it lacks', () => {
  // Two servers share the slug "mail". The map by slug keeps the later one, so "new" gets the row,
  // and "old" gets none because its slug is listed. "own" isn't in the directory, so it follows at
  // the end with its id as the key.
  const rows = pluginRows(
    [{ ...entry('maps'), backend: 'COMPOSIO' }, entry('mail')],
    [server('old', 'mail'), server('own', 'tides'), server('new', 'mail')],
    [{ serverId: 'new', slug: 'mail', name: 'mail', enabled: true, toolCount: 0 }],
  );
  // "maps" has no server, hence null for the bot; "own" has one that the bot's list doesn't
  // mention, hence false.
  expect(
    rows.map(({ key, server, backend, enabledForBot }) => [
      key,
      server?.id,
      backend,
      enabledForBot,
    ]),
  ).toEqual([
    ['maps', undefined, 'COMPOSIO', null],
    ['mail', 'new', 'DIRECT', true],
    ['own', 'own', 'DIRECT', false],
  ]);
  // The count comes from the rows, so it is 2 although three servers went in.
  expect(pluginsSummaryText(rows, translate)).toBe('2 plugins installed · 2 connected · 0 tools');
});

test.each([
  ['https://pictures.test/tide.png', true],
  ['data:image/png;base64,AA', true],
  ['data:image/svg+xml;base64,AA', false],
  ['file:///home/robin/secret.png', false],
  ['//share/tide.png', false],
  ['\\\\share\\tide.png', false],
  ['http://pictures.test/tide.png', false],
])('a plugin’s picture at %s is drawn: %s', (iconUrl, isDrawn) => {
  // An empty directory makes the server a row of its own, which carries its picture through the
  // check.
  const [row] = pluginRows([], [server('own', 'tides', { iconUrl })], null);
  expect(row?.iconUrl).toBe(isDrawn ? iconUrl : null);
});

const RICH = pluginRows([entry('GitHub', 'Developer'), entry('Gmail', 'Email')], [], null);

// Words may come in any order and case, and may match the name or the category: "DEV hub" takes
// one from each. Blanks exclude nothing, and a chosen category has to fit as well as the query.
test.each([
  ['hub git', null, ['GitHub']],
  ['DEV hub', null, ['GitHub']],
  ['mail', null, ['Gmail']],
  ['  ', null, ['GitHub', 'Gmail']],
  ['git', 'Email', []],
])('%j in the category %j finds %j', (query, category, expected) => {
  expect(filterPlugins(RICH, query, category).map(({ name }) => name)).toEqual(expected);
});

test('each category is offered once, in order of the alphabet', () => {
  // The null adds no option and the second "Sales" is merged. "Énergie" tests the collator, since
  // plain code unit order would put it after "Sales".
  const directory = ['Sales', 'Énergie', null, 'Sales', 'Email'].map((category, index) =>
    entry(`plugin-${index}`, category),
  );
  expect(pluginCategoryOptions(pluginRows(directory, [], null), 'fr').map(({ id }) => id)).toEqual([
    'Email',
    'Énergie',
    'Sales',
  ]);
});

// The same status leads to different actions, depending on the sign-in type or the backend.
test.each([
  ['NEEDS_REAUTH', { authType: 'HEADER' }, 'set-token'],
  ['NEEDS_REAUTH', { authType: 'OAUTH2' }, 'reconnect'],
  ['ERROR', { backend: 'COMPOSIO' }, 'reconnect'],
  ['ERROR', { backend: 'DIRECT' }, 'retry'],
] as const)('%s with %j is got over by “%s”', (status, changes, action) => {
  const troubled = server('id', 'mail', { status, ...changes });
  expect(pluginStatusPresentation(troubled, translate).action).toBe(action);
});

// "Ω" has no letter from A to Z and no digit, so the slug steps in; with both empty, the question
// mark is left.
test.each([
  ['Ω', 'omega', 'OM'],
  ['acme corp', 'acme', 'AC'],
  ['', '', '?'],
])('a plugin named %j with the slug %j has the letters %j', (name, slug, initial) => {
  expect(pluginMonogram({ name, slug }).initial).toBe(initial);
});

test('letters keep the colour of their slug, whatever the plugin is called', () => {
  const colors = ['Notes', 'Notizen'].map((name) => pluginMonogram({ name, slug: 'a' }).color);
  // The hash of "a" is 3826002220, which leaves 4 when divided by the 12 colours, and so picks the
  // fifth. Reordering or extending the palette changes this.
  expect(colors).toEqual(['#1F7A3D', '#1F7A3D']);
});

// Mistakes are expected in form order, name before address, with at most one for the address. The
// file address does parse, so it fails on its protocol.
test.each([
  ['Acme', ' https://acme.test/mcp ', []],
  [' ', 'file:///srv/mcp', ['plugins.custom.nameMissing', 'plugins.custom.httpsOnly']],
  ['Acme', 'acme.test/mcp', ['plugins.custom.urlInvalid']],
  ['Acme', ' ', ['plugins.custom.urlMissing']],
])('a server named %j at %j has the mistakes %j', (name, url, mistakes) => {
  const form = { name, url, transport: 'HTTP', bearerToken: '' } as const;
  expect(validateCustomPluginForm(form)).toEqual(mistakes);
});

test('a token of blanks is none', () => {
  const form = { name: ' Acme ', url: 'https://acme.test', transport: 'SSE' } as const;
  const sent = { ...form, name: 'Acme' };
  // Two blanks trim to nothing and the body goes out without a token; " key " below loses only its
  // edges.
  expect(customPluginInstallBody({ ...form, bearerToken: '  ' })).toEqual(sent);
  expect(customPluginInstallBody({ ...form, bearerToken: ' key ' })).toEqual({
    ...sent,
    bearerToken: 'key',
  });
});
