import { expect, test } from 'vitest';
import { isInside } from './workspace';

test.each([
  ['/shop', '/shop', '/', true],
  ['/shop', '/shop/src', '/', true],
  ['/shop', '/shop-other', '/', false],
  ['/', '/shop', '/', true],
  ['D:\\', 'D:\\shop', '\\', true],
])('from %s, %s with %s is inside: %s', (root, candidate, separator, expected) => {
  expect(isInside(root, candidate, separator)).toBe(expected);
});
