import { createElement } from 'react';
import { renderToStaticMarkup } from 'react-dom/server';
import { Streamdown } from 'streamdown/core';
import { expect, test } from 'vitest';
import { createHtmlTreePlugins, HTML_TREE_PLUGINS } from './htmlTreePlugins';
import { isTooTangled } from './isTooTangled';
import { markdownTreePlugins } from './markdownTreePlugins';
import { splitMarkdown } from './splitMarkdown';

const bot = (id: string, name: string) => ({ id, name, avatarColor: '#4c6ef5' });
const BOTS = [
  bot('nova', 'Nova'),
  bot('research', ' Nova Research'),
  bot('echo-1', 'Echo'),
  bot('echo-2', 'echo'),
  bot('c', 'C++ (x)'),
  bot('ravi', 'रव'),
  bot('nameless', ' '),
];

/** The HTML that a text becomes, as far as it comes from the page's own plugins. */
const html = (source: string) =>
  renderToStaticMarkup(
    createElement(
      Streamdown,
      {
        mode: 'static',
        remarkPlugins: markdownTreePlugins(BOTS),
        rehypePlugins: HTML_TREE_PLUGINS,
        components: { p: 'p', code: 'code', a: 'a', picture: 'picture' },
      },
      source,
    ),
  )
    .replace(/^<div[^>]*>|<\/div>$/g, '')
    .replaceAll(/ (?:node|target|rel)="[^"]*"/g, '');

const path = (value: string) => `<sandboxpath path="${value}">${value}</sandboxpath>`;
const mention = (id: string, text: string) => `<mention botid="${id}">${text}</mention>`;

test.each([
  ['one\ntwo *a\nb*', 'one<br/>\ntwo <em>a<br/>\nb</em>'],
  ['See /home/bot/q3/report.md.', `See ${path('/home/bot/q3/report.md')}.`],
  ['(/home/bot/a) x/home/bot/a', `(${path('/home/bot/a')}) x/home/bot/a`],
  ['/home/bot/a,/home/bot/b', path('/home/bot/a,/home/bot/b')],
  [
    '` /home/bot/notes.txt ` `ls /home/bot`',
    `${path('/home/bot/notes.txt')} <code>ls /home/bot</code>`,
  ],
  ['[/home/bot/a @Nova](https://a.b/)', '<a href="https://a.b/">/home/bot/a @Nova</a>'],
  [
    '@Nova Research, hi @nova.',
    `${mention('research', '@Nova Research')}, hi ${mention('nova', '@nova')}.`,
  ],
  ['@Novak a@Nova @Echo @रवि', '@Novak a@Nova @Echo @रवि'],
  ['*@C++ (x)*!', `<em>${mention('c', '@C++ (x)')}</em>!`],
  ['![a chart](https://a.b/x.png) ![](x.png)', '<picture>a chart</picture> <picture></picture>'],
  ['<mention botid="nova">x</mention>', '&lt;mention botid=&quot;nova&quot;&gt;x&lt;/mention&gt;'],
  ['![see @Nova](x.png)', '<picture>see @Nova</picture>'],
  ['<div>\n  two\n</div>', '&lt;div&gt;<br/>\ntwo<br/>\n&lt;/div&gt;'],
  ['a <b>\ntwo</b> <br>', 'a &lt;b&gt;<br/>\ntwo&lt;/b&gt; &lt;br&gt;'],
  ['one\rtwo\r\nthree', 'one<br/>\ntwo<br/>\nthree'],
  ['[x](HTTPS://a.b/)', '<a href="https://a.b/">x</a>'],
  ['[x](javascript:alert(1))', '<span>x</span>'],
])('%s', (source, expected) => {
  expect(html(source)).toBe(`<p>${expected}</p>`);
});

test('only <br> breaks the line in the cell of a table', () => {
  expect(html('|a|\n|-|\n|x<br>y<BR/><i>z|')).toContain('>x<br/>\ny<br/>\n&lt;i&gt;z</td>');
});

test('a renderer whose defaults have changed is refused, not trusted', () => {
  expect(() => createHtmlTreePlugins({ sanitize: () => {} })).toThrow(/"sanitize"/);
});

test('a text is shown as written only when its markup could freeze the window', () => {
  const item = '- **Point**: see [the page](https://a.b/) and `code`\n';
  expect(isTooTangled(item.repeat(500))).toBe(false);
  expect(isTooTangled('| a | b |\n'.repeat(2000))).toBe(false);
  const hostile = ['**a', '[', 'a\n', 'a\r', '```\n', ' /home/bot/a'];
  expect(hostile.filter((text) => !isTooTangled(text.repeat(10_000)))).toEqual([]);
});

test('a long text is cut between its paragraphs, and its links lead where they did', () => {
  const code = `\`\`\`\`\n${'a\n\n```\n\n'.repeat(2000)}\`\`\`\`\n`;
  const prose = 'See [the page].\n\n'.repeat(1000);
  const target = '[the page]: https://a.b/';
  const source = `${code}\n${prose}${target}\n`;
  const pieces = splitMarkdown(source);
  expect(pieces.map((piece) => piece.slice(0, -`\n\n${target}`.length)).join('')).toBe(source);
  expect(pieces[0]).toContain(code);
  expect(pieces).toHaveLength(4);
  expect(html(pieces[1]!)).toContain('<a href="https://a.b/">the page</a>');
});
