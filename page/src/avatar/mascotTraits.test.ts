import { expect, test } from 'vitest';
import {
  clayTint,
  fnv1a32,
  MASCOT_SHAPE_ORDER,
  mascotPhase,
  mascotVariant,
  variantOfShape,
} from './mascotTraits';

test.each([
  ['', 'cloud', 0.9],
  ['a', 'bulb', 2.25],
  ['abc', 'egg', 2.25],
  ['ABC', 'egg', 0],
  ['Abc', 'egg', 0.9],
])('the name "%s" is drawn as the %s with phase %d', (name, shape, phase) => {
  expect(MASCOT_SHAPE_ORDER[variantOfShape(null, name)]).toBe(shape);
  expect(mascotPhase(name)).toBe(phase);
});

test('names are hashed by the first unit of each character', () => {
  expect(fnv1a32('')).toBe(2166136261);
  expect(fnv1a32('foobar')).toBe(0xbf9cf968);
  expect(fnv1a32('\u{1F600}')).toBe(fnv1a32('\u{1F601}'));
  expect(fnv1a32('\u{1F600}')).toBe(fnv1a32('\uD83D'));
  expect(fnv1a32('\u00E9')).toBe(Math.imul(2166136261 ^ 0xe9, 16777619) >>> 0);
});

test('a known shape wins over the name, anything else leaves it to the name', () => {
  expect(variantOfShape('square', 'abc')).toBe(1);
  expect(variantOfShape('Square', 'abc')).toBe(3);
  expect([11, -1, 1.5, Number.NaN].map((variant) => mascotVariant(variant, 'abc'))).toEqual([
    3, 3, 3, 3,
  ]);
  expect(mascotVariant(9, 'abc')).toBe(1);
});

test('a colour tints alike in capital and small letters', () => {
  expect(clayTint('#FF0033')).toEqual({ red: '0 1 1', green: '0 0 1', blue: '0 0.2 1' });
  expect(clayTint('#ff0033')).toEqual(clayTint('#FF0033'));
});
