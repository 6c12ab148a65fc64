import { createElement } from 'react';
import { renderToStaticMarkup } from 'react-dom/server';
import { Streamdown } from 'streamdown/core';
import { bench } from 'vitest';
import { highlightCode } from './highlightCode';
import { HTML_TREE_PLUGINS } from './htmlTreePlugins';
import { isTooTangled } from './isTooTangled';
import { markdownTreePlugins } from './markdownTreePlugins';

const fill = (text: string) => text.repeat(Math.ceil(50_000 / text.length));

const PLUGINS = { remarkPlugins: markdownTreePlugins(), rehypePlugins: HTML_TREE_PLUGINS };

const once = { iterations: 3, warmupIterations: 1, time: 0, warmupTime: 0 };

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
  bench(
    `Markdown full of ${JSON.stringify(text)}`,
    () => {
      const source = fill(text);
      if (!isTooTangled(source)) renderToStaticMarkup(createElement(Streamdown, PLUGINS, source));
    },
    once,
  );
}

for (const text of ['const a = f(1); // b\n', '"\\"', '/*', '    ']) {
  bench(`code full of ${JSON.stringify(text)}`, () => void highlightCode(fill(text), 'ts'), once);
}
