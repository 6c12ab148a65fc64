import { expect, test } from 'vitest';
import { changeRows } from './changeRows';

const SIGNS = { addition: '+', deletion: '-', context: ' ', hunk: '', header: '' };
const lines = (...numbers: number[]) => numbers.map((number) => `${number}\n`).join('');
/** Longer than what is compared at once. */
const MANY = lines(...Array(1200).keys());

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
    'two places far apart',
    `a\n${MANY}b\n`,
    `c\na\n${MANY}b()\n`,
    ['+c', ' a', ' 0', ' 1', '⋯', ' 1197', ' 1198', ' 1199', '-b', '+b()'],
  ],
  [
    'what is too long to compare',
    `a\n${'b\n'.repeat(2000)}`,
    `c\n${'d\n'.repeat(2000)}`,
    ['-a', ...Array<string>(2000).fill('-b'), '+c', ...Array<string>(2000).fill('+d')],
  ],
])('a change shows %s', (_case, before, after, expected) => {
  expect(changeRows(before, after).map(({ text, diff }) => SIGNS[diff!] + text)).toEqual(expected);
});
