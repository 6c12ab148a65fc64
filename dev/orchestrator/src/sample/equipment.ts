// What the sample crew works with: models, plugins, skills, and what it remembers.
import type { Skill } from '@tovrane/shared/models';
import type { ProviderConnectionWithModels } from '@tovrane/shared/providers';
import type { McpServerSummary, MemoryRow } from '@tovrane/shared/rest';
import { PLUGIN_DIRECTORY } from '../library/plugins';
import { newId } from '../state/newId';
import type { State } from '../state/state';
import { daysAgo } from './dates';

/**
 * The starting point for a model's capabilities: an entry spreads it and switches off what the
 * model lacks, so Finch keeps tools and vision without reasoning. A flag added here is on for all
 * four models until one turns it off.
 */
const all = { tools: true, vision: true, reasoning: true };

/**
 * Each model is a tuple that addSampleEquipment takes apart by position: id, upstream id, label,
 * context window, capabilities. `as const` keeps them tuples with exact types; without it they
 * would widen to arrays of mixed values, and the parts could no longer be told apart by type.
 */
const CONNECTIONS = [
  {
    id: 'connection-router',
    kind: 'openrouter',
    name: 'OpenRouter',
    hasCredential: true,
    models: [
      ['model-atlas', 'nimbus/atlas-large', 'Atlas Large', 400_000, all],
      ['model-finch', 'nimbus/finch', 'Finch', 128_000, { ...all, reasoning: false }],
      ['model-quill', 'papier/quill-2', 'Quill 2', 200_000, { ...all, vision: false }],
    ],
  },
  {
    id: 'connection-studio',
    kind: 'custom',
    name: 'The machine under the desk',
    hasCredential: false,
    models: [['model-moss', 'moss-12b', 'Moss 12B', 32_000, { ...all, vision: false }]],
  },
] as const;

/**
 * Only `kind` and `text` are required. An entry names a further field just where it differs from
 * the defaults in addSampleEquipment, such as 'DISTILLED' in place of 'TOLD'.
 */
const MEMORIES: (Pick<MemoryRow, 'kind' | 'text'> & Partial<MemoryRow>)[] = [
  {
    botId: null,
    kind: 'PREFERENCE',
    text: 'Robin reads on the phone: short paragraphs, no tables with more than four columns.',
  },
  { botId: null, kind: 'FACT', text: 'Fieldnote is made by two people, Robin and Sam.' },
  {
    botId: 'bot-otto',
    kind: 'CONVENTION',
    text: 'Every fix comes with a test that fails without it.',
  },
  {
    botId: 'bot-otto',
    kind: 'DECISION',
    text: 'Maps are stored as tiles of 512 pixels.',
    detail: 'Smaller ones doubled the time to save a walk.',
    source: 'DISTILLED',
  },
  {
    botId: 'bot-pax',
    kind: 'PREFERENCE',
    text: 'Sign answers with “Pax from Fieldnote”.',
    source: 'TOLD',
  },
  { botId: 'bot-basil', kind: 'FACT', text: 'Sam is allergic to nuts.' },
];

/**
 * The picked fields are the ones that differ between skills; addSampleEquipment fills in the
 * version, the recording and the date. One skill is approved and one a draft, so both states
 * occur.
 */
const SKILLS: Pick<
  Skill,
  'id' | 'botId' | 'name' | 'description' | 'paramsSchema' | 'steps' | 'status' | 'script'
>[] = [
  {
    id: 'skill-refund',
    botId: 'bot-pax',
    name: 'refund_payment',
    description: 'Gives a customer’s money back in the store’s console.',
    paramsSchema: {
      type: 'object',
      properties: {
        payment: { type: 'string', description: 'As the console names it, “pay_” and a number.' },
        reason: { type: 'string' },
      },
      required: ['payment'],
    },
    steps: ['Open the order', 'Choose “Refund”', 'Enter the reason', 'Confirm'],
    status: 'APPROVED',
    script: 'await page.open(order);\nawait page.click("Refund");\n',
  },
  {
    id: 'skill-tiles',
    botId: 'bot-otto',
    name: 'export_map_tiles',
    description: 'Exports the map of one walk, as Robin showed it.',
    paramsSchema: { type: 'object', properties: {} },
    steps: ['Open the map editor', 'Draw a box around the walk', 'Export with 512 pixels'],
    status: 'DRAFT',
    script: 'await page.open(editor);\nawait page.drag(box);\nawait page.click("Export");\n',
  },
];

/**
 * Expects a state whose person is set, and runs last in addSampleCrew. It names bots by id, so
 * renaming one in sampleCrew.ts means changing it here too. When the plugin directory lacks a slug
 * it throws, and the connections added before that stay in the state.
 */
export function addSampleEquipment(state: State) {
  const userId = state.person.id;
  const createdAt = daysAgo(40);

  // `models` and `hasCredential` are taken out so that the rest holds only id, kind and name; the
  // tuples must not reach the state before they are turned into objects.
  for (const { models, hasCredential, ...connection } of CONNECTIONS) {
    // `hasCredential` decides three fields together: the router is ACTIVE with a credential set 40
    // days ago, the studio is NEEDS_CREDENTIAL with null.
    state.connections.add({
      ...connection,
      userId,
      endpoint: connection.kind === 'custom' ? 'https://studio.fieldnote.example/v1' : null,
      authKind: 'api_key',
      state: hasCredential ? 'ACTIVE' : 'NEEDS_CREDENTIAL',
      hasCredential,
      credentialSetAt: hasCredential ? createdAt : null,
      createdAt,
      updatedAt: createdAt,
      models: models.map(([id, upstreamModelId, label, contextWindow, capabilities]) => ({
        id,
        connectionId: connection.id,
        upstreamModelId,
        label,
        contextWindow,
        capabilities,
        createdAt,
      })),
    } satisfies ProviderConnectionWithModels);
  }
  // Has to be the id of a model added above; this one belongs to the connection that is ACTIVE.
  state.settings.defaultModelId = 'model-atlas';

  for (const [slug, status] of [
    ['github', 'CONNECTED'],
    ['gmail', 'NEEDS_REAUTH'],
  ] as const) {
    const entry = PLUGIN_DIRECTORY.find((candidate) => candidate.slug === slug);
    if (!entry) throw new Error(`The directory has no ${slug}.`);
    // The directory entry comes first, so the fields below win wherever both have the same name.
    // The status also sets the tool count: 24 when connected, otherwise 0.
    state.plugins.add({
      ...entry,
      id: `plugin-${slug}`,
      access: { mode: 'SELECTED', selectedBotIds: slug === 'github' ? ['bot-otto'] : ['bot-pax'] },
      backend: 'DIRECT',
      transport: 'HTTP',
      url: `https://${slug}.plugins.example/mcp`,
      isPrivate: false,
      status,
      toolCount: status === 'CONNECTED' ? 24 : 0,
      lastError: null,
    } satisfies McpServerSummary);
  }

  // `...memory` comes last so that an entry overrides the defaults: Basil's botId replaces null.
  // Times are ISO strings here, whereas the skills below take a Date.
  state.memories.add(
    ...MEMORIES.map((memory) => ({
      id: newId('memory'),
      botId: null,
      source: 'TOLD' as const,
      status: 'ACTIVE' as const,
      detail: null,
      sourceRef: null,
      messageId: null,
      supersededById: null,
      confirmations: 1,
      useCount: 3,
      lastUsedAt: daysAgo(1).toISOString(),
      createdAt: createdAt.toISOString(),
      updatedAt: createdAt.toISOString(),
      ...memory,
    })),
  );
  state.skills.add(
    ...SKILLS.map((skill) => ({
      version: 1,
      sourceRecordingId: null,
      createdAt,
      ...skill,
    })),
  );

  // The request behind Pax's status AWAITING_APPROVAL and the last message in that thread.
  // Customer and amount repeat what is said there, and toolName stands both in the request and in
  // its binding, so change these in pairs.
  state.approvals.push({
    botId: 'bot-pax',
    turnId: 'turn-refund',
    toolCallId: 'call-refund',
    toolName: 'shop__refund',
    args: { customer: 'Helga Brandt', amount: '29.00', currency: 'EUR' },
    binding: {
      toolName: 'shop__refund',
      effect: 'commit',
      scope: 'call',
      argsHash: 'a'.repeat(64),
      grantRevision: 'b'.repeat(64),
      resourceRevision: null,
      seat: null,
      commit: {
        account: 'Fieldnote',
        destinations: ['helga.brandt@post.example'],
        contentRevision: 'c'.repeat(64),
      },
    },
  });
}
