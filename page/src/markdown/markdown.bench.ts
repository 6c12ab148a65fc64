import { figure, workOf } from '@tovrane/tools/figures';
import { createMarkdownReader } from './createMarkdownReader';
import { highlightCode } from './highlightCode';

const fill = (text: string) => text.repeat(Math.ceil(50_000 / text.length));

// 50,000 characters each. The first is a text to read, the others only look for trouble.
for (const text of [
  'A paragraph of some length with an *important* word and `some code` in it.\n\n',
  '**a',
  '~~a',
  '[',
  '[a](',
  '[^a]',
  '```\n',
  '|a',
  '\\',
]) {
  figure(`Markdown full of ${JSON.stringify(text)}`, {}, () =>
    workOf(() => createMarkdownReader()(fill(text))),
  );
}

for (const text of ['const a = f(1); // b\n', '"\\"', '/*', '    ']) {
  figure(`code full of ${JSON.stringify(text)}`, {}, () =>
    workOf(() => highlightCode(fill(text), 'ts')),
  );
}
