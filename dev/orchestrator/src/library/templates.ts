// The crews and specialists that anyone can add.
import type { Template, TemplateBot } from '@tovrane/shared/templates';

const WORKING_RULES =
  'Say what you did and what is left. Ask before anything leaves this computer. Name your sources.';

const bot = (
  key: string,
  name: string,
  role: string,
  summary: string,
  avatarColor: string,
  avatarShape: TemplateBot['avatarShape'],
  toolSlugs: string[] = [],
): TemplateBot => ({
  key,
  name,
  role,
  summary,
  systemPrompt: `You are ${name}, ${role.toLowerCase()}. ${summary}\n\n${WORKING_RULES}`,
  avatarColor,
  avatarShape,
  toolSlugs,
});

const scout = bot(
  'scout',
  'Sol',
  'Market researcher',
  'Finds what customers say when nobody asks them.',
  '#1098ad',
  'bulb',
);
const writer = bot(
  'writer',
  'Tess',
  'Copywriter',
  'Writes it shorter than you thought possible.',
  '#d6336c',
  'egg',
  ['notion'],
);
const planner = bot(
  'planner',
  'Bram',
  'Campaign planner',
  'Turns a date and a budget into a week-by-week plan.',
  '#e8590c',
  'square',
  ['google-calendar'],
);
const triage = bot(
  'triage',
  'Nell',
  'Inbox keeper',
  'Sorts what came in, and drafts the easy answers.',
  '#2f9e44',
  'shield',
  ['gmail'],
);
const fixer = bot(
  'fixer',
  'Rune',
  'Bug hunter',
  'Turns a complaint into steps that always fail.',
  '#ae3ec9',
  'polygon',
  ['github'],
);
const tutor = bot(
  'tutor',
  'Ines',
  'Language tutor',
  'Ten minutes a day, and never the same ten twice.',
  '#4c6ef5',
  'cloud',
);

const TOOL_LABELS: Record<string, string> = {
  notion: 'Notion',
  gmail: 'Gmail',
  github: 'GitHub',
  'google-calendar': 'Google Calendar',
};

type Draft = Omit<
  Template,
  'revision' | 'tools' | 'memberOf' | 'connections' | 'installations' | 'handoff'
> &
  Partial<Template>;

const template = (draft: Draft): Template => ({
  revision: '3',
  tools: [...new Set(draft.bots.flatMap(({ toolSlugs }) => toolSlugs))].map((slug) => ({
    slug,
    label: TOOL_LABELS[slug] ?? slug,
    required: false,
  })),
  handoff: [],
  memberOf: [],
  connections: [],
  installations: [],
  ...draft,
});

export const TEMPLATES: readonly Template[] = [
  template({
    id: 'launch-crew',
    kind: 'crew',
    title: 'Product launch',
    category: 'Marketing',
    summary: 'Takes a product from “almost done” to “people are talking about it”.',
    outcomes: [
      'A plan for the weeks around the launch',
      'Texts for every channel',
      'A list of who to write to',
    ],
    inputs: ['What you launch, and when', 'Whom it is for'],
    examples: [
      {
        title: 'First week of a launch plan',
        content:
          'Mon: ten customers tell us what they would miss.\nWed: one page that says it in their words.\nFri: twelve journalists, each for a reason.',
      },
    ],
    bots: [scout, writer, planner],
    handoff: ['Sol listens to the market', 'Bram makes the plan', 'Tess writes what it needs'],
    starterTask: 'Plan the launch of our spring release for hobby birdwatchers.',
    routineSuggestion: 'Every Monday, report what people said about us.',
  }),
  template({
    id: 'care-crew',
    kind: 'crew',
    title: 'Customer care',
    category: 'Support',
    summary: 'Answers what is easy, and turns the rest into things that can be fixed.',
    outcomes: ['An inbox that is empty at noon', 'Faults with steps that always fail'],
    inputs: ['Access to the support inbox', 'Answers that you gave before'],
    examples: [
      {
        title: 'An answer, ready to send',
        content:
          'Hello Jan, your notes are safe: they are still on your phone. They appear after the update of this afternoon.',
      },
    ],
    bots: [triage, fixer],
    handoff: ['Nell sorts and answers', 'Rune reproduces what is broken'],
    starterTask: 'Go through the open messages of this week.',
    routineSuggestion: 'Every morning at eight, sort what came in overnight.',
  }),
  ...(
    [
      [scout, 'Marketing', ['Product launch'], 'What do people dislike about the apps like ours?'],
      [writer, 'Marketing', ['Product launch'], 'Shorten the text on our front page by half.'],
      [planner, 'Marketing', ['Product launch'], 'Plan the four weeks before our next release.'],
      [triage, 'Support', ['Customer care'], 'Sort my inbox into today, this week and never.'],
      [fixer, 'Engineering', ['Customer care'], 'Find out when exactly a note gets lost.'],
      [tutor, 'Learning', [], 'Teach me enough Polish to order breakfast.'],
    ] as const
  ).map(([specialist, category, memberOf, starterTask]) =>
    template({
      id: `bot-${specialist.key}`,
      kind: 'bot',
      title: specialist.name,
      category,
      summary: specialist.summary,
      outcomes: [],
      inputs: ['What it is about', 'What you tried before'],
      examples: [],
      bots: [specialist],
      memberOf: [...memberOf],
      starterTask,
      routineSuggestion: '',
    }),
  ),
];
