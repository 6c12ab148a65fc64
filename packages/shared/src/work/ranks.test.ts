/*
 * Checks that ranks can always be made between two neighbours and that they sort as plain text.
 * Fixed pairs pin the exact digits, and lists grown by seeded random insertion check order and
 * form over many steps.
 */
import { describe, expect, test } from 'vitest';
import { compareRanks, rankBetween, RankSchema } from './ranks';

// Between "a" and "b" no single digit fits, so the lower digit is kept and the middle of the free
// range, "i" (18 of 36), follows: "ai".
test.each([
  [null, null, 'i'],
  ['i', null, 'r'],
  [null, 'i', '9'],
  ['a', 'c', 'b'],
  ['a', 'b', 'ai'],
  ['z', null, 'zi'],
  [null, '1', '0i'],
  [null, '01', '00i'],
  ['1', '11', '10i'],
  ['5', '5i', '59'],
  ['x', 'y1', 'y'],
  ['ab', 'abc', 'ab6'],
])('between %j and %j lies "%s"', (lower, upper, rank) => {
  expect(rankBetween(lower, upper)).toBe(rank);
});

test.each([
  ['b', 'b'],
  ['c', 'b'],
])('nothing lies between "%s" and "%s"', (lower, upper) => {
  expect(() => rankBetween(lower, upper)).toThrow(
    new RangeError(`rankBetween: "${lower}" is not before "${upper}"`),
  );
});

// A small generator of our own, so that a failure comes back on the next run.
function randomFrom(seed: number) {
  // `>>> 0` keeps the state an unsigned 32-bit number, so the quotient stays below 1 and the
  // result below `limit`.
  let state = seed;
  return (limit: number) => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return Math.floor((state / 2 ** 32) * limit);
  };
}

describe('a list that grows by insertion', () => {
  test.each([1, 2, 3, 4, 5])('stays in order and in form, seed %i', (seed) => {
    const random = randomFrom(seed);
    const ranks: string[] = [];
    for (let step = 0; step < 1000; step += 1) {
      // Half of them crowd around one place, where ranks grow long.
      const crowded = Math.min(ranks.length, 3 + random(3));
      const place = random(2) === 0 ? crowded : random(ranks.length + 1);
      // At either end of the list the index finds nothing, and null stands for the open side.
      const rank = rankBetween(ranks[place - 1] ?? null, ranks[place] ?? null);
      ranks.splice(place, 0, rank);
    }
    expect(ranks.filter((rank) => !/^[0-9a-z]*[1-9a-z]$/.test(rank))).toEqual([]);
    expect(ranks.filter((rank, place) => place > 0 && !(ranks[place - 1]! < rank))).toEqual([]);
  });
});

test('ranks compare as plain text, digits first', () => {
  expect([
    compareRanks('a', 'a0i'),
    compareRanks('9', 'a'),
    compareRanks('b', 'ai'),
    compareRanks('ai', 'ai'),
  ]).toEqual([-1, -1, 1, 0]);
});

// The last text is one character over `RANK_MAX`. A trailing 0 is refused because "a" and "a0" are
// the same fraction.
test.each(['', 'a0', '10', 'A1', 'a-1', 'a'.repeat(129)])('"%s" is no rank', (text) => {
  expect(RankSchema.safeParse(text).success).toBe(false);
});
