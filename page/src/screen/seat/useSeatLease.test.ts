/*
 * Feeds a series of epochs through claimAfter one by one, and checks which claim is left at the
 * end.
 */
import { expect, test } from 'vitest';
import { claimAfter } from './useSeatLease';

test.each([
  ['the seat that was asked for', 'next', [null, 4], 4],
  ['its next period, once the bot has ended its step', 4, [4, 5], 5],
  ['the same one after a lost connection', 4, [4, null, 4], 4],
  ['none that another window took since', 4, [4, null, 5], 4],
  ['none without having claimed any', null, [4, 5], null],
] as const)('a window gives back %s', (_what, claim, epochs, expected) => {
  let claimed: Parameters<typeof claimAfter>[0] = claim;
  for (const [index, epoch] of epochs.entries()) {
    // With 4, null, 5 the gap makes the previous epoch null, so the claim stays at 4 and does not
    // match the 5 now current.
    claimed = claimAfter(claimed, epochs[index - 1] ?? null, epoch);
  }
  expect(claimed).toBe(expected);
});
