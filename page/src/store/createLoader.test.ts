import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createLoader, type AskAgain } from './createLoader';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function createList(askAgain?: AskAgain) {
  const waiting: { resolve(list: string): void; reject(error: unknown): void }[] = [];
  const shown: string[] = [];
  const load = createLoader<string>({
    request: () => new Promise((resolve, reject) => waiting.push({ resolve, reject })),
    loaded: (list) => shown.push(list),
    failed: (error) => shown.push(`!${error}`),
    askAgain,
  });
  return { waiting, shown, load };
}

test.each([
  ['in turn', ['1', '2', '3'], ['1', '2', '3']],
  ['an older answer after a newer one', ['2', '1', '3'], ['2', '3']],
  ['an older failure after a newer answer', ['3', '!1', '!2'], ['3']],
  ['an older answer after a newer failure', ['!3', '1', '2'], ['!3', '1', '2']],
])('slow answers, %s: of %j it shows %j', async (_order, answers, expected) => {
  const { waiting, shown, load } = createList();
  const loads: Promise<void>[] = [];
  for (const _ of answers) {
    loads.push(load());
    await vi.advanceTimersByTimeAsync(1000);
  }
  for (const answer of answers) {
    const number = answer.replace('!', '');
    const { resolve, reject } = waiting[Number(number) - 1]!;
    if (answer.startsWith('!')) reject(number);
    else resolve(answer);
    await loads[Number(number) - 1];
  }
  expect(shown).toEqual(expected);
});

test('a burst of news is answered by one load more, which knows all of it', async () => {
  const { waiting, shown, load } = createList();
  const first = load();
  const burst = Array.from({ length: 300 }, load);
  expect(waiting).toHaveLength(1);

  waiting[0]!.reject('before');
  await first;
  await vi.advanceTimersByTimeAsync(0);
  expect(waiting).toHaveLength(2);

  waiting[1]!.resolve('after');
  await Promise.all(burst);
  expect(shown).toEqual(['!before', 'after']);
});

test('what was refused is asked for again in growing pauses, once, and for as long as that helps', async () => {
  const { waiting, shown, load } = createList(async (error, refusals) => {
    await new Promise((resolve) => setTimeout(resolve, refusals * 100));
    return error !== 'gone';
  });
  const refuse = async (error: string) => {
    waiting.at(-1)!.reject(error);
    await vi.advanceTimersByTimeAsync(0);
  };
  void load();
  await refuse('busy');
  await vi.advanceTimersByTimeAsync(100);
  expect(waiting).toHaveLength(2);
  await refuse('busy');
  await vi.advanceTimersByTimeAsync(199);
  expect(waiting).toHaveLength(2);

  // Who asks meanwhile spares the next attempt.
  void load();
  waiting.at(-1)!.resolve('list');
  await vi.advanceTimersByTimeAsync(1000);
  expect(waiting).toHaveLength(3);

  void load();
  await refuse('gone');
  await vi.advanceTimersByTimeAsync(1000);
  expect(waiting).toHaveLength(4);
  expect(shown).toEqual(['!busy', '!busy', 'list', '!gone']);
});
