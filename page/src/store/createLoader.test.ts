import { expect, test } from 'vitest';
import { createLoader } from './createLoader';

test.each([
  ['in turn', ['1', '2', '3'], ['1', '2', '3']],
  ['an older answer after a newer one', ['2', '1', '3'], ['2', '3']],
  ['an older failure after a newer answer', ['3', '!1', '!2'], ['3']],
  ['an older answer after a newer failure', ['!3', '1', '2'], ['!3', '1', '2']],
])('%s: of %j it shows %j', async (_order, answers, expected) => {
  const waiting: { resolve(list: string): void; reject(error: unknown): void }[] = [];
  const shown: string[] = [];
  const load = createLoader<string>({
    request: () => new Promise((resolve, reject) => waiting.push({ resolve, reject })),
    loaded: (list) => shown.push(list),
    failed: (error) => shown.push(`!${error}`),
  });
  const loads = [load(), load(), load()];
  for (const answer of answers) {
    const number = answer.replace('!', '');
    const { resolve, reject } = waiting[Number(number) - 1]!;
    if (answer.startsWith('!')) reject(number);
    else resolve(answer);
    await loads[Number(number) - 1];
  }
  expect(shown).toEqual(expected);
});
