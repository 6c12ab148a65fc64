/*
 * Checks the spoken form of markdown: first by pairs of written and expected text, then at the
 * lengths where a long text is cut.
 */
import { expect, test } from 'vitest';
import { toSpeakableText } from './toSpeakableText';

test.each([
  [
    'headings, quotes and items',
    '## Plan\n> - [x] **Book** it\n2) then _rest_,\n',
    'Plan. Book it. then rest,',
  ],
  [
    'code by its language',
    'Run:\n```py main\nprint(1)\n```\nDone',
    'Run: (a Python code block). Done.',
  ],
  ['code that never ends', 'So:\r\n```zig\na\nb', 'So: (a code block).'],
  [
    'a table by name',
    'Costs\n| a | b |\n|---|---|\n| 1 | 2 |\nThat is all!',
    'Costs. (a table). That is all!',
  ],
  ['a line with one bar', '| alone', '| alone.'],
  [
    'pictures and links',
    '![](a.png) ![Cat](c.png), [docs](x) <https://a.b/c?d>.',
    'an image Cat, docs a link.',
  ],
  [
    'paths by their files',
    'See /home/a.b/read-me.md, and/or `src/x`',
    'See read-me.md, and/or src/x.',
  ],
  ['signs that are no markup', '2 * 3 * 4 is snake_case_name', '2 * 3 * 4 is snake_case_name.'],
  ['rules and dots', 'Wait...\n\n---\n\n~~No~~ .', 'Wait. No.'],
  ['nothing to say', ' \n***\n', ''],
])('reads %s', (_what, markdown, spoken) => {
  expect(toSpeakableText(markdown)).toBe(spoken);
});

test('reads a long text up to a sentence, else up to a word, and says where the rest is', () => {
  // 3000 characters, so whatever contains it is over the limit of 2500.
  const words = 'word '.repeat(600);
  // Exactly 2500 characters with its full stop, the longest text that is left whole.
  const whole = `${'a'.repeat(2499)}.`;
  expect(toSpeakableText(whole)).toBe(whole);
  // The sentence ends at index 1237, just short of half of 2475 (1237.5), so the cut falls at a
  // word instead.
  expect(toSpeakableText(`${'a'.repeat(1237)}. ${words}`)).toMatch(
    /word… The rest is in the chat\.$/,
  );
  // One character more puts the sentence end at 1238, past the half, and the cut falls there.
  const cut = toSpeakableText(`${'a'.repeat(1238)}. ${words}`);
  expect(cut).toBe(`${'a'.repeat(1238)}. The rest is in the chat.`);
  // Without any space `lastIndexOf` gives -1, and `slice(0, -1)` takes one more character off the
  // 2475.
  expect(toSpeakableText('a'.repeat(3000))).toBe(`${'a'.repeat(2474)}… The rest is in the chat.`);
});
