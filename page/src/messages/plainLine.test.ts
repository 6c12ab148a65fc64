import { expect, test } from 'vitest';
import { plainLine } from './plainLine';

test.each([
  ['## Done\n\n**40 MB** in `out.csv`', 'Done 40 MB in out.csv'],
  ['```ts\nsave();\n```', 'save();'],
  ['Run\n\n```\nnpm i\n```\n\nor ```npm ci``` and\nwait', 'Run npm i or npm ci and wait'],
  ['5 ** 2 ** 3', '5 ** 2 ** 3'],
  ['2**10 and 2**20, f(**a) or g(**b)', '2**10 and 2**20, f(**a) or g(**b)'],
  ['**The area is r**2 * pi**', 'The area is r**2 * pi'],
  ['**Call `f(**all)`** *once*, 3*4 or 5*6 times', 'Call f(**all) once, 3*4 or 5*6 times'],
  ['**Note:**text of the **file**s', 'Note:text of the files'],
  ['> Is it [the log](https://a.example/x_(y) "Log")?\n> > Yes', 'Is it the log? Yes'],
  ['![A crane](crane.png) and rows[0](it)', 'A crane and rows[0](it)'],
])('%j in one line is %j', (text, line) => {
  expect(plainLine(text, 'path')).toBe(line);
});

test('holds nobody up with a long text of marks that never end', () => {
  expect(plainLine('['.repeat(40_000), 'path').length).toBeLessThan(5000);
});
