// What bots do when the person writes to them. A word in the message picks the play.
import type { Bot } from '@tovrane/shared/models';
import { SMALL_TALK, UNKNOWN_BOT } from './smallTalk';
import { ModelFailure, type Stage } from './stage';

/** `text` is what the person wrote. */
export type Play = (stage: Stage, text: string) => Promise<void>;

/** The first that fits counts. */
const CUES: readonly [RegExp, Play][] = [
  [/\b(fail|crash)/i, fail],
  [/\b(disconnect|connection)/i, loseConnection],
  [/\b(think|ponder)/i, ponder],
  [/\b(everything|markdown|long answer)/i, writeAtLength],
  [/\b(figures|chart|month|numbers|income|revenue)/i, showFigures],
  [/\b(compare|options|decide|hand ?over)/i, showOptions],
  [/\b(file|export|csv|spreadsheet|report)/i, sendFile],
  [/\b(clean up|both|invoices)/i, askTwice],
  [/\b(refund|pay|send|e-?mail|write to|book|buy)/i, askFirst],
  [/\b(fix|bug|code|implement|test)/i, writeCode],
  [/\b(find|search|look up|research|check)/i, research],
];

export function choosePlay(bot: Bot, text: string): Play {
  return CUES.find(([cue]) => cue.test(text))?.[1] ?? talk(bot);
}

const answersGiven = new Map<string, number>();

function talk({ id }: Bot): Play {
  const answers = SMALL_TALK[id] ?? UNKNOWN_BOT;
  const count = answersGiven.get(id) ?? 0;
  answersGiven.set(id, count + 1);
  const answer = answers[count % answers.length] ?? '';
  return (stage) => stage.say(answer);
}

export async function beginTask(stage: Stage) {
  await stage.say('On it. First I’ll look at what is there already.');
  await stage.use({
    tool: 'fs_glob',
    input: { pattern: '**/*' },
    output: '42 files',
    seconds: 1.5,
  });
  await stage.say(
    'Good, half of it exists. You’ll have a first version to look at this afternoon.',
  );
}

async function ponder(stage: Stage) {
  await stage.think(
    'Two things pull in different directions here: doing it now is cheap but hard to take back, and waiting costs a week but nothing else.\n\nNobody needs the result before Thursday. That settles most of it.',
  );
  await stage.say(
    'I’d wait until **Thursday**. Nothing breaks in the meantime, and by then we know whether the bank has answered.',
  );
}

async function showFigures(stage: Stage) {
  await stage.say('One moment, I’ll take the newest figures.');
  await stage.use({
    tool: 'fs_read',
    input: { path: '/workspace/books/2026.csv' },
    output: 'month,in,out\nJan,7310,5120\nFeb,7640,5090\nMar,8412,5270',
  });
  await stage.use({
    tool: 'present_visual',
    input: {
      title: 'First quarter',
      subtitle: 'Fieldnote, all accounts',
      blocks: [
        {
          kind: 'metrics',
          items: [
            {
              label: 'In',
              value: '€ 23,362',
              delta: '+9%',
              trend: 'up',
              sparkline: [71, 73, 76, 84],
            },
            { label: 'Out', value: '€ 15,480', delta: '+1%', trend: 'neutral' },
            { label: 'Kept', value: '€ 7,882', delta: '+28%', trend: 'up' },
          ],
        },
        {
          kind: 'chart',
          chartType: 'bar',
          unit: '€',
          source: { file: 'books/2026.csv', x: 'month', y: ['in', 'out'] },
        },
      ],
    },
    output: JSON.stringify({
      version: 1,
      resolved: {
        1: {
          kind: 'chart',
          chartType: 'bar',
          unit: '€',
          x: ['January', 'February', 'March'],
          series: [
            { name: 'In', y: [7310, 7640, 8412] },
            { name: 'Out', y: [5120, 5090, 5270] },
          ],
        },
      },
      sources: ['books/2026.csv'],
    }),
    seconds: 0.4,
  });
  await stage.say(
    'The best quarter so far. Yearly plans made the difference in March; hosting is the only cost that grows, by about **€ 40 a month**.',
  );
}

async function showOptions(stage: Stage) {
  await stage.use({
    tool: 'present_visual',
    input: {
      title: 'Three ways to go on',
      blocks: [
        {
          kind: 'comparison',
          options: [
            {
              name: 'Now',
              summary: 'Ship what is there.',
              pros: ['Out by Friday'],
              cons: ['No store pictures'],
            },
            {
              name: 'In a week',
              badge: 'My choice',
              highlight: true,
              summary: 'Wait for the pictures.',
              pros: ['Complete', 'Time for one more test'],
              cons: ['Costs a week'],
            },
            { name: 'In May', summary: 'Together with the new map.', cons: ['Two risks at once'] },
          ],
          criteria: [
            { label: 'Work left', values: ['1 day', '3 days', '9 days'] },
            { label: 'Can be taken back', values: [false, true, true] },
          ],
        },
        {
          kind: 'handoff',
          outcome: 'The release is ready but for its pictures.',
          readyToReview: [
            { label: 'Release notes, second draft', owner: 'Iris', attachmentId: 'file-notes' },
            { label: 'Texts for the store', owner: 'Juno', deliverableId: 'withdrawn' },
            { label: 'Plan for May', status: 'unpublished' },
          ],
          stillOpen: [{ item: 'Store pictures', owner: 'Juno' }],
          waitingOnYou: [
            {
              id: 'when',
              question: 'When shall it go out?',
              recommendation: 'In a week.',
              options: [
                { label: 'In a week', replyText: 'Let’s wait for the pictures.' },
                { label: 'Now', replyText: 'Ship it now.' },
              ],
            },
          ],
        },
      ],
    },
    output: 'Shown.',
  });
  await stage.say('I’d take the week. Everything else is in the card.');
}

async function sendFile(stage: Stage) {
  await stage.use({
    tool: 'shell',
    input: { command: 'python3 match.py --month 2026-03 > march.csv' },
    output: '41 lines, 2 unmatched',
  });
  await stage.say('Here is March, matched line by line. **Two payments** have no invoice yet.');
  stage.attach(
    'march.csv',
    'text/csv',
    'date,who,amount,invoice\n2026-03-04,Kestrel Hosting,-86.20,K-2231\n2026-03-09,Kestrel Hosting,-86.20,\n',
  );
  stage.attach(
    'summary.md',
    'text/markdown',
    '# March\n\n- 41 payments, 39 matched\n- Kestrel Hosting charged **twice**\n',
  );
}

async function askFirst(stage: Stage) {
  await stage.say('I’ve written it. Have a look before it goes out:');
  const [answer] = await stage.ask({
    tool: 'use_plugin_tool',
    input: {
      tool: 'gmail__GMAIL_SEND_EMAIL',
      arguments: {
        recipient_email: 'billing@kestrel.example',
        subject: 'Charged twice for March',
        body: 'Hello,\n\nyou charged us € 86.20 on 4 March and again on 9 March. Please refund the second payment.\n\nKind regards,\nRobin Castellan',
      },
    },
    output: 'Sent.',
    commit: { account: 'robin@tovrane.example', destinations: ['billing@kestrel.example'] },
  });
  await stage.say(
    answer?.approved
      ? 'It’s on its way. They usually answer within a day, and I’ll tell you when they do.'
      : 'All right, I’ll leave it. The draft stays here in case you change your mind.',
  );
}

async function askTwice(stage: Stage) {
  await stage.say('Two old folders could go. I need your yes for each:');
  const answers = await stage.ask(
    { tool: 'shell', input: { command: 'rm -r /workspace/books/2019' }, output: '' },
    { tool: 'shell', input: { command: 'rm -r /workspace/books/2020' }, output: '' },
  );
  const removed = answers.filter(({ approved }) => approved).length;
  await stage.say(
    removed > 0 ? `Done: ${removed} of 2 removed.` : 'Then both stay where they are.',
  );
}

async function writeCode(stage: Stage) {
  await stage.think('The note is deleted before the server has it. The order is the fault.');
  await stage.say('I see it. I’ll change the order and add a test.');
  await stage.code(
    {
      tool: 'code_task',
      input: { goal: 'Keep a note on the phone until the server has it.', cwd: 'fieldnote' },
      output: 'Changed sync.ts and sync.test.ts. All 214 tests pass.',
    },
    [
      { kind: 'started' },
      { kind: 'step', action: 'read', file: 'src/sync.ts' },
      { kind: 'step', action: 'edit', file: 'src/sync.ts', filesChangedCount: 1 },
      { kind: 'step', action: 'run', target: 'npm test', filesChangedCount: 2 },
      { kind: 'finished', filesChangedCount: 2 },
    ],
  );
  await stage.use({
    tool: 'present_visual',
    input: {
      blocks: [
        {
          kind: 'diff',
          path: 'src/sync.ts',
          language: 'ts',
          diff: '@@ -12,4 +12,4 @@\n export async function sync(note: Note) {\n-  await queue.remove(note.id);\n   await upload(note);\n+  await queue.remove(note.id);\n }',
        },
        {
          kind: 'checks',
          items: [
            { label: 'Unit tests', result: '214 passed', status: 'done' },
            { label: 'On a real phone', status: 'pending' },
          ],
        },
      ],
    },
    output: 'Shown.',
    seconds: 0.3,
  });
  await stage.say('Fixed. Only the try on a real phone is left, and that needs your hands.');
}

async function research(stage: Stage) {
  await stage.say('Let me look.');
  await stage.use({
    tool: 'browser_navigate',
    input: { url: 'https://atlas.example/wetlands' },
    output: 'Wetlands of the north, 48 pages',
    seconds: 1.4,
  });
  await stage.use({
    tool: 'browser_navigate',
    input: { url: 'https://counts.example/cranes/2025' },
    output: new Error('The page did not answer within 20 seconds.'),
    seconds: 1.6,
  });
  await stage.use({ tool: 'memory_search', input: { query: 'cranes' }, output: '2 notes' });
  await stage.say(`Found it, with one gap:

1. The atlas says **60,000** cranes rest on the coast in a good October.
2. My own notes from last year say the same.
3. The official count didn’t answer; I’ll try again tonight.

So I’m fairly sure, not certain.`);
}

async function writeAtLength(stage: Stage) {
  await stage.say(`# A bit of everything

Plain text with **weight**, *tone*, ~~regrets~~, \`code\` and [a link](https://tovrane.example/help).

## A list in a list

- Outdoors
  - gloves
  - a pencil, since batteries dislike the cold
- At home
  - [x] tea
  - [ ] sorting two hundred pictures

## A table

| Species | Heard | Seen | Where |
| :-- | --: | --: | :-- |
| Reed bunting | 12 | 3 | the old dyke |
| Bittern | 4 | 0 | nobody ever sees a bittern |
| Crane | 31 | 310 | everywhere at once |

## Code

\`\`\`ts
function loudest(calls: readonly Call[]): Call | undefined {
  // A loud duck is still a duck.
  return calls.filter(({ species }) => species !== 'duck').toSorted((a, b) => b.volume - a.volume)[0];
}
\`\`\`

> Nobody writes essays at minus five.

---

That’s all of it.`);
}

async function fail(stage: Stage) {
  await stage.say('I’ll begin with the');
  throw new ModelFailure('The model is busy right now. Try again in a minute.', 'RATE_LIMITED', {
    source: 'My provider',
    text: 'Rate limit reached: 60 requests a minute. Try again in 24 seconds.',
  });
}

async function loseConnection(stage: Stage) {
  await stage.say('I’ll keep talking while the connection goes.');
  stage.loseConnection();
  await stage.say('Still here. You shouldn’t have noticed anything.');
}
