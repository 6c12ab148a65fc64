import { expect, test } from 'vitest';
import { AS_WRITTEN, createMarkdownReader } from './createMarkdownReader';
import type { MarkdownNode } from './markdownNode';
import { botMentionPlugin, findNotes } from './markdownPlugins';
import { tableText } from './tableText';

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

/** What a text becomes, in short. */
const outline = ({ type, value, url, path, botId, children = [] }: MarkdownNode): string => {
  if (type === 'text') return value!;
  if (type === 'break') return '↵';
  const facts = [url, path, botId].filter((fact) => fact !== undefined).map((fact) => `=${fact}`);
  return `<${type}${facts.join('')}>${value ?? children.map(outline).join('')}</>`;
};
const read = (source: string) =>
  createMarkdownReader(botMentionPlugin(BOTS))(source).map(outline).join('');

const path = (value: string) => `<internalPath=${value}>${value}</>`;
const mention = (id: string, text: string) => `<botMention=${id}>${text}</>`;

test.each([
  ['one\ntwo *a\nb*', 'one↵two <emphasis>a↵b</>'],
  ['See /home/bot/q3/report.md.', `See ${path('/home/bot/q3/report.md')}.`],
  ['(/home/bot/a) x/home/bot/a', `(${path('/home/bot/a')}) x/home/bot/a`],
  ['/home/bot/a,/home/bot/b', path('/home/bot/a,/home/bot/b')],
  [
    '` /home/bot/notes.txt ` `ls /home/bot`',
    `${path('/home/bot/notes.txt')} <inlineCode>ls /home/bot</>`,
  ],
  ['[/home/bot/a @Nova](https://a.b/)', '<link=https://a.b/>/home/bot/a @Nova</>'],
  [
    '@Nova Research, hi @nova.',
    `${mention('research', '@Nova Research')}, hi ${mention('nova', '@nova')}.`,
  ],
  ['@Novak a@Nova @Echo @रवि', '@Novak a@Nova @Echo @रवि'],
  ['*@C++ (x)*!', `<emphasis>${mention('c', '@C++ (x)')}</>!`],
  ['![a chart](https://a.b/x.png) ![](x.png)', '<imageText>a chart</> <imageText></>'],
  ['<mention botid="nova">x</mention>', '<mention botid="nova">x</mention>'],
  ['![see @Nova](x.png)', '<imageText>see @Nova</>'],
  ['<div>\n  two\n</div>', '<div>↵  two↵</div>'],
  ['a <b>\ntwo</b> <br>', 'a <b>↵two</b> <br>'],
  ['one\rtwo\r\nthree', 'one↵two↵three'],
])('%s', (source, expected) => {
  expect(read(source)).toBe(`<paragraph>${expected}</>`);
});

test('only <br> breaks the line in the cell of a table', () => {
  expect(read('|a|\n|-|\n|x<br>y<BR/><i>z|')).toContain('>x↵y↵<i>z</>');
});

const TEXT = `# Notes

Some *text* with a [link][the page],
and a second line: **bold \`code\`**.

1. One
2. Two
   goes on

   - inner
   - list

   with more
3. Three
* Other
* Bullets

| a | b |
| :- | -: |
| 1 | **2** |
| 3 | 4
| 5 | 6 |
# Heading
~~~~ts
const a = 1;

~~~
~~~~
After it
===
- - -
> quoted
> - item

    indented

Then:

- last
- ***
<!-- x

y -->

[the page]: https://a.b/

A note[^1].

[^1]: It says

    more.
`;

test('a text that grows is read as if it had been there at once', () => {
  const ignored = ['position', 'spread', 'meta'];
  const plain = (nodes: readonly MarkdownNode[]) =>
    JSON.stringify(nodes, (key, value) => (ignored.includes(key) ? undefined : value), 1);
  const growing = createMarkdownReader();
  for (let end = 0; end <= TEXT.length; end += 1) {
    const text = TEXT.slice(0, end);
    expect(plain(growing(text))).toBe(plain(createMarkdownReader()(text)));
  }
});

test.each([
  '1. a\n\n2. b\n\n3. c',
  '- a\n\n  ~~~\n  b\n  ~~~\n- c',
  '```md\n```js\na\n```\nb',
  'See [1].\n\n- [1]: https://a.b/\n\nAnd [1].',
])('%j reads the same once it has come letter by letter', (source) => {
  const grow = createMarkdownReader();
  for (let end = 1; end <= source.length; end++) grow(source.slice(0, end), true);
  expect(grow(source).map(outline)).toEqual(createMarkdownReader()(source).map(outline));
});

test('a link and a note are found where they stand in a list', () => {
  const blocks = createMarkdownReader()('See [1] or[^n].\n\n- [1]: https://a.b/\n- [^n]: Why');
  expect(outline(blocks[0]!)).toContain('See <link=https://a.b/>1</> or<footnoteReference>');
  expect(findNotes(blocks).map(outline)).toEqual(['<footnoteDefinition><paragraph>Why</></>']);
});

test('what is finished stays the same while more is written', () => {
  const grow = createMarkdownReader();
  const rows = (count: number) => `A\n\n| a |\n| - |\n${'| **b** |\n'.repeat(count)}`;
  const [text, table] = grow(`${rows(5)}| c`, true);
  const [sameText, grown] = grow(`${rows(6)}| *c`, true);
  expect(sameText).toBe(text);
  expect(grown!.children!.slice(0, 5)).toEqual(table!.children!.slice(0, 5));
  expect(grown!.children![3]).toBe(table!.children![3]);
  expect(outline(grown!.children!.at(-1)!)).toBe('<tableRow><tableCell><emphasis>c</></></>');
});

test('only a block whose markup could freeze the window is shown as written', () => {
  const types = (source: string) => createMarkdownReader()(source).map(({ type }) => type);
  const rows = '| a | **b** | `c` |\n'.repeat(390);
  expect(types(`| a | b | c |\n|-|-|-|\n${rows}`)).toEqual(['table']);
  for (const hostile of ['**a', '[', 'a\n', 'a\r', ' /home/bot/a', '>', '> 1. ']) {
    expect(types(`One\n\n${hostile.repeat(10_000)}\n\n# Two`)).toContain(AS_WRITTEN);
  }
  expect(types(`One\n\n${'**a'.repeat(10_000)}\n\n# Two`)).toContain('heading');
});

test('a table can be taken along', () => {
  const [table] = createMarkdownReader()('| a | b |\n|-|-:|\n| "x", `y\\|` | 1<br>2 |');
  expect(tableText(table!, 'csv')).toBe('a,b\n"""x"", y|","1\n2"');
  expect(tableText(table!, 'tsv')).toBe('a\tb\n"x", y|\t1 2');
  expect(tableText(table!, 'md')).toBe('| a | b |\n| --- | --: |\n| "x", y\\| | 1<br>2 |');
});
