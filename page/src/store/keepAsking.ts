import type { AskAgain } from './createLoader';

/**
 * Asks until there is an answer, or until nobody waits for it any more. After a refusal, `refused`
 * hears of it, and `askAgain` says when to go on, or that it is no use.
 */
export async function keepAsking<Answer>(
  ask: () => Promise<Answer>,
  askAgain: AskAgain,
  signal: AbortSignal,
  refused: (error: unknown) => void = () => {},
): Promise<Answer | undefined> {
  for (let refusals = 1; !signal.aborted; refusals += 1) {
    try {
      return await ask();
    } catch (error) {
      if (signal.aborted) return undefined;
      refused(error);
      if (!(await askAgain(error, refusals))) return undefined;
    }
  }
  return undefined;
}
