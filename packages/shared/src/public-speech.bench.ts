// The transcript filters each text that it draws. None may keep the page waiting, whatever
// a model wrote: every hostile text here holds 50,000 characters.
import { figure, workOf } from '@tovrane/tools/figures';
import { sanitizePublicSpeech } from './public-speech';

const answer =
  `I compared the three offers. The second one is the cheapest over two years, though its support is thin.

1. **Price.** It costs a fifth less than the first, even with the set-up fee.
2. **Terms.** You can leave after a year; \`npm run compare\` shows the details.
`.repeat(5);

figure('an ordinary answer of 1,500 characters', {}, () =>
  workOf(() => sanitizePublicSpeech(answer)),
);

const openings =
  '<think>|<think |</think |<budget:a |<system-reminder>|<tool_call>|<tool_call |<shell>|<shell |<function=a|[TOOL_CALLS] |`|``` ` |~~~|\n\n\n|. |0 '.split(
    '|',
  );
for (const opening of openings) {
  // Counted, since a text of equal pieces is dropped for its repetition.
  const many = Array.from({ length: 25_000 }, (_, index) => `${opening}${index} `).join('');
  const texts = { 'many times': many, 'then blanks': opening + ' '.repeat(50_000) };
  for (const [name, text] of Object.entries(texts)) {
    // A first word keeps the text from being dropped as a tool call.
    const hostile = `Well, ${text}`.slice(0, 50_000);
    figure(`a hostile text: ${JSON.stringify(opening)} ${name}`, { goal: 50 }, () =>
      workOf(() => sanitizePublicSpeech(hostile)),
    );
  }
}
