import { expect, test } from 'vitest';
import { filterMentionBots, filterPaletteTools, toolSummaryText } from './paletteRows';
import { followDraft, NO_PALETTE, paletteKey } from './paletteState';
import { insertMention, insertToolAlias, removeSlashQuery, type EditedDraft } from './paletteText';

/** A draft with its caret, written as "text before|text after". */
const at = (text: string): EditedDraft => ({
  draft: text.replace('|', ''),
  caret: text.indexOf('|'),
});
const written = ({ draft, caret }: EditedDraft) => `${draft.slice(0, caret)}|${draft.slice(caret)}`;

const ALL = { tool: true, bot: true };
const openAt = (text: string, offers = ALL) => followDraft(NO_PALETTE, at(text), offers).open;

test.each([
  ['/|', 'tool', ''],
  ['see /ne|', 'tool', 'ne'],
  ['one\n/read-p|age', 'tool', 'read-p'],
  ['a/b|', null, null],
  ['/foo bar|', null, null],
  ['@|', 'bot', ''],
  ['Hi @Data An|', 'bot', 'Data An'],
  ['to ada@home|', null, null],
  ['@x.|', null, null],
  ['@Ada\n|', null, null],
  ['@Ada /s|', 'tool', 's'],
])('%j opens the palette %s on %j', (text, kind, query) => {
  const open = openAt(text);
  expect(open?.kind ?? null).toBe(kind);
  expect(open?.query ?? null).toBe(query);
});

test('a palette without anything to offer stays closed', () => {
  expect(openAt('/|', { tool: false, bot: true })).toBeNull();
  expect(openAt('@|', { tool: true, bot: false })).toBeNull();
});

test('the chosen row stays until the query changes', () => {
  const { open } = followDraft(NO_PALETTE, at('/r|'), ALL);
  const chosen = { open: open && { ...open, selected: 2 }, mentionInsertion: null };
  expect(followDraft(chosen, at('/r|'), ALL).open?.selected).toBe(2);
  expect(followDraft(chosen, at('/re|'), ALL).open?.selected).toBe(0);
});

test('what is typed behind a picked mention asks for nobody, until the mention is touched', () => {
  const picked = { open: null, mentionInsertion: { start: 3, end: 9, value: '@Nova ' } };
  const goneOn = followDraft(picked, at('Hi @Nova thanks|'), ALL);
  expect(goneOn.open).toBeNull();
  expect(followDraft(goneOn, at('Hi @Nov|'), ALL).open?.query).toBe('Nov');
  expect(followDraft(goneOn, at('Hi @Nova and @|'), ALL).open?.start).toBe(13);
});

test.each([
  ['a tool', insertToolAlias(...spread('see /re| there'), 'read-page'), 'see /read-page | there'],
  ['a mention', insertMention(...spread('Hi @no|'), ' Nova '), 'Hi @Nova |'],
  ['a command', removeSlashQuery(...spread('please /n|')), 'please |'],
])('%s takes the place of its query', (_what, edited, expected) => {
  expect(written(edited)).toBe(expected);
});

function spread(text: string): [string, number] {
  const { draft, caret } = at(text);
  return [draft, caret];
}

test.each([
  ['ArrowDown', 2, 3, { select: 0 }],
  ['ArrowUp', 0, 3, { select: 2 }],
  ['Tab', 1, 3, 'pick'],
  ['Enter', 0, 0, null],
  ['Escape', 0, 0, 'close'],
  ['a', 0, 3, null],
])('%s on row %i of %i does %j', (key, selected, rowCount, expected) => {
  expect(paletteKey(key, selected, rowCount)).toEqual(expected);
});

test('rows are found by the beginning of any of their names', () => {
  const tools = [
    { name: 'web_read', alias: 'read-page', label: 'Open page' },
    { name: 'shell', alias: 'shell', label: 'Run command' },
  ].map((tool) => ({
    ...tool,
    summary: '',
    description: '',
    reach: 'contained' as const,
    origin: 'builtin' as const,
  }));
  const found = (query: string) => filterPaletteTools(tools, query).map(({ name }) => name);
  expect([found('WEB'), found('rea'), found('run'), found('page'), found('')]).toEqual([
    ['web_read'],
    ['web_read'],
    ['shell'],
    [],
    ['web_read', 'shell'],
  ]);
  const bots = [
    { name: 'Nova', role: 'Data Analyst' },
    { name: 'Data', role: 'Android' },
  ];
  expect(filterMentionBots(bots, 'data a ')).toEqual([bots[0]]);
});

test.each([
  [' Reads it. ', 'Other.', 'Reads it.'],
  ['', 'Reads v1.2 of it! Then more.', 'Reads v1.2 of it!'],
  ['', ' ', 'composer.tool.asksApproval'],
])('a tool with summary %j and description %j reads %j', (summary, description, expected) => {
  const tool = { summary, description, reach: 'sensitive' as const };
  expect(toolSummaryText(tool, (key) => key)).toBe(expected);
});
