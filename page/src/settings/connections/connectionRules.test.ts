import type { ProviderConnectionWithModels, ProviderKind } from '@tovrane/shared/providers';
import { expect, test } from 'vitest';
import { translate } from '../../text/translation';
import {
  connectionBody,
  EMPTY_CONNECTION_FORM,
  EMPTY_MODEL_FORM,
  parseContextWindow,
  providerChoices,
  sortConnections,
  validateConnectionDraft,
  validateModelDraft,
  type ConnectionForm,
  type ModelDraft,
} from './connectionRules';
import { contextWindowText } from './connectionTexts';

const own = { kind: 'custom', name: 'Desk' } as const;

test.each<[Partial<ConnectionForm>, string | null]>([
  [{ name: '  ' }, 'Give this connection a name.'],
  [{ name: 'n'.repeat(64) }, null],
  [{ name: 'n'.repeat(65) }, 'That name is too long — 64 characters at most.'],
  [own, 'A custom connection needs the base URL of its API.'],
  [{ ...own, endpoint: ' https://models.example/v1 ' }, null],
  ...['http://models.example/v1', 'https://me:secret@models.example', 'https://a.example/#b'].map(
    (endpoint): [Partial<ConnectionForm>, string] => [
      { ...own, endpoint },
      'That has to be an absolute https:// URL, with no credentials and no #fragment.',
    ],
  ),
  [
    { name: 'Work', endpoint: 'https://left.example' },
    'OpenAI has a fixed endpoint — leave the URL blank.',
  ],
])('of the connection %j it says %j', (form, problem) => {
  expect(validateConnectionDraft({ ...EMPTY_CONNECTION_FORM, ...form }, translate)).toBe(problem);
});

test('a connection is sent without the key and the address that it does not have', () => {
  expect(connectionBody({ kind: 'openai', name: ' Work ', endpoint: '', apiKey: ' ' })).toEqual({
    kind: 'openai',
    name: 'Work',
  });
});

const finch = { upstreamModelId: 'nimbus/finch', label: 'Finch', contextWindow: '128 000' };

test.each<[Partial<ModelDraft>, string | null]>([
  [{}, null],
  [{ upstreamModelId: ' ' }, "Enter the provider's own id for this model, e.g. gpt-5.1."],
  ...['two words', 'm'.repeat(201)].map((upstreamModelId): [Partial<ModelDraft>, string] => [
    { upstreamModelId },
    'A model id can only contain letters, digits and . _ - / : characters.',
  ]),
  [{ label: '' }, 'Give the model a label for the picker.'],
  [{ label: 'l'.repeat(129) }, 'That label is too long — 128 characters at most.'],
  [{ contextWindow: 'many' }, 'Enter the context window as a whole number of tokens, e.g. 128000.'],
])('of the model %j it says %j', (changes, problem) => {
  const form = { ...EMPTY_MODEL_FORM, ...finch, ...changes };
  expect(validateModelDraft(form, translate)).toBe(problem);
});

test.each([
  ['128,000', 128_000],
  ['128_000', 128_000],
  [' 128 000 ', 128_000],
  ['100000000', 100_000_000],
  ['100000001', null],
  ['0', null],
  ['-5', null],
  ['1e6', null],
  ['', null],
])('%j tokens are %j', (text, tokens) => {
  expect(parseContextWindow(text)).toBe(tokens);
});

test.each([
  [512, '512 context'],
  [128_000, '128K context'],
  [999_999, '1,000K context'],
  [1_000_000, '1M context'],
  [1_540_000, '1.5M context'],
])('a window of %i tokens reads %j', (tokens, text) => {
  expect(contextWindowText(tokens, translate)).toBe(text);
});

const connection = (kind: ProviderKind, name: string = kind) =>
  ({ kind, name }) as ProviderConnectionWithModels;

test('what comes with the account stands first, and what anybody may add last', () => {
  const connections = [
    connection('custom', 'Zoo'),
    connection('fish', 'Anna'),
    connection('openrouter'),
    connection('openai'),
    connection('tovrane'),
  ];
  expect(sortConnections(connections).map(({ name }) => name)).toEqual([
    'tovrane',
    'openai',
    'openrouter',
    'Anna',
    'Zoo',
  ]);
});

test('a provider is offered once, one’s own as often as wanted, and only the voice in use', () => {
  const choices = providerChoices([connection('openai'), connection('custom')], 'fish');
  expect(
    choices.map(({ kind, isConnected }) => `${kind}${isConnected ? ' is there' : ''}`),
  ).toEqual(['openai is there', 'anthropic', 'openrouter', 'custom', 'fish']);
});
