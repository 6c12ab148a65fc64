import { figure, workOf } from '@tovrane/tools/figures';
import { createElement } from 'react';
import { renderToStaticMarkup } from 'react-dom/server';
import { Streamdown } from 'streamdown/core';
import { highlightCode } from './highlightCode';
import { HTML_TREE_PLUGINS } from './htmlTreePlugins';
import { isTooTangled } from './isTooTangled';
import { markdownTreePlugins } from './markdownTreePlugins';

const fill = (text: string) => text.repeat(Math.ceil(50_000 / text.length));

const PLUGINS = { remarkPlugins: markdownTreePlugins(), rehypePlugins: HTML_TREE_PLUGINS };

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
  const source = fill(text);
  figure(`Markdown full of ${JSON.stringify(text)}`, {}, () =>
    workOf(() => {
      if (!isTooTangled(source)) renderToStaticMarkup(createElement(Streamdown, PLUGINS, source));
    }),
  );
}

for (const text of ['const a = f(1); // b\n', '"\\"', '/*', '    ']) {
  figure(`code full of ${JSON.stringify(text)}`, {}, () =>
    workOf(() => highlightCode(fill(text), 'ts')),
  );
}
