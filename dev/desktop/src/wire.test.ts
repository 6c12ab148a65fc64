/*
 * Checks that pack and unpack bring undefined and null through JSON as different values, and that
 * pack throws on what isn't plain data.
 */
import { expect, it } from 'vitest';
import { pack, unpack } from './wire';

it('keeps an absent value apart from null on its way', () => {
  const value = { list: [undefined, null, 0, ''], inner: { absent: undefined, text: 'ä' } };
  const arrived = unpack(JSON.parse(JSON.stringify(pack(value))));
  // toStrictEqual, unlike toEqual, tells a key that holds undefined from a missing one.
  expect(arrived).toStrictEqual(value);
  expect(unpack(pack(undefined))).toBeUndefined();
});

it.each([[() => {}], [Symbol('x')], [10n], [new Map()], [{ inner: new Date(0) }]])(
  'refuses what a page and the main process never exchange: %s',
  (value) => expect(() => pack(value)).toThrow('Only plain data'),
);
