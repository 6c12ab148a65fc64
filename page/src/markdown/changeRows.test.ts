import { expect, test } from 'vitest';
import { changeRows } from './changeRows';

const SIGNS = { addition: '+', deletion: '-', context: ' ', hunk: '', header: '' };
const lines = (...numbers: number[]) => numbers.map((number) => `${number}\n`).join('');

test.each([
  ['a new file', '', 'a\nb\n', ['+a', '+b']],
  ['an emptied one', 'a\n', '', ['-a']],
  ['two places', 'a\nb\nc\nd\n', 'A\nb\nc\nD\n', ['-a', '+A', ' b', ' c', '-d', '+D']],
  [
    'a line among many',
    lines(1, 2, 3, 4, 5, 6, 7, 8, 9),
    lines(1, 2, 3, 4, 0, 5, 6, 7, 8, 9),
    ['⋯', ' 2', ' 3', ' 4', '+0', ' 5', ' 6', ' 7', '⋯'],
  ],
  ['nothing but the last line feed', 'a', 'a\n', [' a', '+']],
  [
    'what is too long to compare',
    `a\n${'b\n'.repeat(2000)}`,
    `c\n${'d\n'.repeat(2000)}`,
    ['-a', ...Array<string>(2000).fill('-b'), '+c', ...Array<string>(2000).fill('+d')],
  ],
])('a change shows %s', (_case, before, after, expected) => {
  expect(changeRows(before, after).map(({ text, diff }) => SIGNS[diff!] + text)).toEqual(expected);
});
