import { expect, test } from 'vitest';
import { emptyMessage, placeText } from './placeText';

test('a text stands behind the one that was named, also when it moves there', () => {
  const catalogue = { a: 'A', b: 'B', c: 'C' };
  const order = (after: string, key: string) =>
    Object.keys(placeText(catalogue, after, key, 'new') ?? {}).join('');
  expect(order('a', 'd')).toBe('adbc');
  expect(order('c', 'a')).toBe('bca');
  expect(placeText(catalogue, 'x', 'd', 'new')).toBeUndefined();
});

test('a language is asked for the plural forms that it has', () => {
  const english = { one: '{count} boat', other: '{count} boats' };
  expect(Object.keys(emptyMessage(english, 'ja'))).toEqual(['other']);
  expect(Object.keys(emptyMessage(english, 'cs'))).toEqual(['one', 'few', 'many', 'other']);
});
