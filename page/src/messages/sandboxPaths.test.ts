import { expect, test } from 'vitest';
import { shortenSandboxPaths } from './sandboxPaths';

test.each([
  ['Saved to /home/bot/out.csv', 'Saved to out.csv'],
  ['(see /home/bot/shared/plan/report.pdf), ok', '(see report.pdf), ok'],
  ['I wrote `/home/bot/a/b.ts`:/home/bot/c.ts.', 'I wrote `b.ts`:c.ts.'],
  ['/home/bot/agents/ada/ and /home/bot', 'path and path'],
  ['/home/bot/files/cmabcdefghij0123456789', 'path'],
  ['Really /home/bot/notes!? Yes.', 'Really notes!? Yes.'],
  ['/home/botany and x/home/bot/y stay', '/home/botany and x/home/bot/y stay'],
])('"%s" reads "%s"', (text, shortened) => {
  expect(shortenSandboxPaths(text, 'path')).toBe(shortened);
});
