// Ranks order the tasks of one status. Each is a fraction written in base 36 without
// its point, so there is always room for another between two neighbours.
import { z } from '../zod';

const DIGITS = '0123456789abcdefghijklmnopqrstuvwxyz';

export const RANK_MAX = 128;

export const RankSchema = z
  .string()
  .min(1)
  .max(RANK_MAX)
  .regex(/^[0-9a-z]*[1-9a-z]$/, { error: 'must be base-36 without a trailing 0' });
export type Rank = z.infer<typeof RankSchema>;

/** Compares as plain text: a locale's own order would put letters before digits. */
export function compareRanks(a: Rank, b: Rank): -1 | 0 | 1 {
  if (a === b) return 0;
  return a < b ? -1 : 1;
}

/** A rank that sorts strictly between two neighbours; null where there is none on that side. */
export function rankBetween(lower: Rank | null, upper: Rank | null): Rank {
  if (lower !== null && upper !== null && lower >= upper) {
    throw new RangeError(`rankBetween: "${lower}" is not before "${upper}"`);
  }
  return midpoint(lower ?? '', upper);
}

/** Ranks for so many in a row between two neighbours, as short as there is room for. */
export function ranksBetween(lower: Rank | null, upper: Rank | null, count: number): Rank[] {
  if (count === 0) return [];
  const middle = rankBetween(lower, upper);
  const before = Math.floor(count / 2);
  return [
    ...ranksBetween(lower, middle, before),
    middle,
    ...ranksBetween(middle, upper, count - before - 1),
  ];
}

function midpoint(lower: string, upper: string | null): string {
  const shared = upper === null ? 0 : sharedStart(lower, upper);
  if (upper !== null && shared > 0) {
    return upper.slice(0, shared) + midpoint(lower.slice(shared), upper.slice(shared));
  }
  const low = lower === '' ? 0 : DIGITS.indexOf(lower.charAt(0));
  const high = upper === null ? DIGITS.length : DIGITS.indexOf(upper.charAt(0));
  if (high - low > 1) return DIGITS.charAt(Math.round((low + high) / 2));
  if (upper !== null && upper.length > 1) return upper.charAt(0);
  return DIGITS.charAt(low) + midpoint(lower.slice(1), null);
}

/** How many digits both begin with; past its end, the lower rank goes on with zeros. */
function sharedStart(lower: string, upper: string): number {
  let length = 0;
  while (length < upper.length && (lower[length] ?? '0') === upper[length]) length += 1;
  return length;
}
