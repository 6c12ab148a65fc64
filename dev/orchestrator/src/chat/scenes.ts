// What the sample crew is in the middle of when the orchestrator starts. Work under way waits
// for somebody to look, so that a status stays what it is until then.
import type { Play } from './repertoire';

export const SCENES: Record<string, Play> = {
  'bot-pax': async (stage) => {
    const [answer] = await stage.ask({
      tool: 'use_plugin_tool',
      input: {
        tool: 'stripe__create_refund',
        arguments: { payment: 'pay_8842', amount: '€ 29.00', customer: 'Helga Brandt' },
      },
      output: 'Refunded.',
      commit: { account: 'Fieldnote', destinations: ['helga@brandt.example'] },
    });
    await stage.say(
      answer?.approved
        ? 'Refunded, and I’ve written to Helga. She’ll see the money in three days.'
        : 'Then I’ll ask Helga first whether she wants to keep the second plan as a gift.',
    );
  },
  'bot-mira': async (stage) => {
    await stage.untilWatched();
    await stage.think(
      'A model for 600 species weighs 300 MB. Most of that is the part that listens, not the list of species, so 120 species won’t be a fifth of it.',
    );
    await stage.say(
      `Roughly **40 MB**, if we accept a little less certainty at night.

| Species | Size | Right by day | Right at night |
| --: | --: | --: | --: |
| 600 | 300 MB | 94% | 91% |
| 120 | 40 MB | 93% | 86% |

The first row is measured, the second is my estimate from two similar models.`,
    );
  },
  'bot-otto': async (stage) => {
    await stage.code(
      {
        tool: 'code_task',
        input: { goal: 'Build the layout of the new note screen.', cwd: 'fieldnote' },
        output: 'Changed 3 files. All tests pass.',
        seconds: 3,
      },
      [
        { kind: 'started' },
        { kind: 'step', action: 'read', file: 'src/NoteScreen.tsx' },
        { kind: 'step', action: 'edit', file: 'src/NoteScreen.tsx', filesChangedCount: 1 },
        { kind: 'step', action: 'edit', file: 'src/BigButton.tsx', filesChangedCount: 2 },
        { kind: 'step', action: 'run', target: 'npm test', filesChangedCount: 3 },
        { kind: 'finished', filesChangedCount: 3 },
      ],
    );
    await stage.say('The layout stands, with the big button at 64 points. The map comes last.');
  },
};
