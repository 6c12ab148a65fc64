/*
 * Holds pasted codes to their form: outer blanks are trimmed, 1024 characters still pass and 1025
 * give null.
 */
import { expect, test } from 'vitest';
import { parseSignInCode } from './parseSignInCode';

test.each([
  [' ab-C_9== ', 'ab-C_9=='],
  ['a'.repeat(1024), 'a'.repeat(1024)],
  ['a'.repeat(1025), null],
  ['a+b', null],
  ['a/b', null],
  ['ab===', null],
  ['ab cd', null],
  ['', null],
])('"%.12s" pasted as a code gives %s', (pasted, code) => {
  expect(parseSignInCode(pasted)).toBe(code);
});
