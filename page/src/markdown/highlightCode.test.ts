/*
 * Pins down how code is coloured, how diff lines are classed and how language names are looked up,
 * by tables of input and expected result. `coloured` reduces the tokens of `highlightCode` to
 * those with a class, so plain text does not show in the expected runs. The splitting into lines
 * and the lookups for fences, file paths and saved files are compared directly.
 */
import { expect, test } from 'vitest';
import { classifyDiffLines } from './classifyDiffLines';
import { extensionOf, languageFromPath, resolveLanguage } from './codeLanguages';
import { highlightCode, highlightLines, splitTokensIntoLines } from './highlightCode';

/** The coloured runs, as "class:text". */
const coloured = (text: string, language?: string) =>
  highlightCode(text, language).flatMap((token) =>
    token.className ? [`${token.className.slice('hljs-'.length)}:${token.text}`] : [],
  );

test.each([
  ['python', 'print (x) # "hi"', ['title:print', 'comment:# "hi"']],
  ['python', 'run\n  (None)', ['title:run', 'literal:None']],
  ['js', 'if (x) return "a\\"b"', ['keyword:if', 'keyword:return', 'string:"a\\"b"']],
  ['typescript', 'undefined ?? f(0x1F)', ['literal:undefined', 'title:f', 'number:0x1F']],
  ['js', '1.5e3 123abc 3.14 x1', ['number:1', 'number:3.14']],
  ['js', '"a // b" // "c"', ['string:"a // b"', 'comment:// "c"']],
  ['js', 'let a = "open /* never\nnew b', ['keyword:let', 'keyword:new']],
  ['js', '"\\" let \'a\'', ['keyword:let', "string:'a'"]],
  ['css', 'font-size: 12', ['number:12']],
  ['sql', 'SELECT 1 -- note', ['keyword:SELECT', 'number:1']],
  ['rust', "&'a str 'a' '\\n'", ["string:'a'", "string:'\\n'"]],
  ['markdown', '# Title', ['comment:# Title']],
  ['docker', 'FROMAGE x\n  RUN apt-get run # x\n # y', ['keyword:RUN', 'comment:# y']],
  ['docker', 'FROM\r\nCMD', ['keyword:FROM', 'keyword:CMD']],
  ['toml', '[[bin]]\na.b = 1\nc: 2', ['section:[[bin]]', 'attr:a.b', 'number:1', 'number:2']],
  [
    'toml',
    'a = """x\n"y" """\nb = \'c\\\'',
    ['attr:a', 'string:"""x\n"y" """', 'attr:b', "string:'c\\'"],
  ],
  ['toml', 'a = """x', ['attr:a', 'string:""']],
  ['objective-c', 'if (x)', []],
  [undefined, '', []],
])('colours %s: %j', (language, text, runs) => {
  expect(coloured(text, language)).toEqual(runs);
  // The runs above leave plain tokens out, so lost or doubled text would go unnoticed there.
  // Joined, all tokens must give back the input exactly.
  const everything = highlightCode(text, language).map((token) => token.text);
  expect(everything.join('')).toBe(text);
});

test('a comment or string keeps its colour on each of its lines', () => {
  const comment = 'hljs-comment';
  expect(highlightLines(['a /* b', '', 'c */'], 'js')).toEqual([
    [
      { text: 'a', className: null },
      { text: ' ', className: null },
      { text: '/* b', className: comment },
    ],
    [],
    [{ text: 'c */', className: comment }],
  ]);
  expect(highlightLines([], 'js')).toEqual([]);
  // An empty text is still one line, unlike an empty list of lines.
  expect(splitTokensIntoLines(highlightCode('', 'js'))).toEqual([[]]);
});

// The same text can be of two kinds, depending on what stands before it: `--- a/x` is a header
// ahead of a hunk and a deletion within one. In a diff, `@@ -3,2 +4 @@` announces two old lines
// and one new, which the deletion and the empty context line use up.
test('a diff tells its headers from lines that only look like one', () => {
  const kinds = [
    ['diff --git a/x b/x', 'header'],
    ['--- a/x', 'header'],
    ['+++ b/x', 'header'],
    ['@@ -3,2 +4 @@ fn()', 'hunk'],
    ['--- an old comment', 'deletion'],
    ['', 'context'],
    ['\\ No newline at end of file', 'header'],
    ['=====', 'header'],
    ['@@@ -1 -1 +1 @@@', 'hunk'],
    ['--- a/x', 'deletion'],
    ['+++ b/x', 'addition'],
    ['diff --git a/y b/y', 'header'],
    ['+++ b/y', 'header'],
  ] as const;
  expect(classifyDiffLines(kinds.map(([line]) => line))).toEqual(kinds.map(([, kind]) => kind));
  expect(coloured('@@ -1 +1 @@\n-a\n+b\n c', 'patch')).toEqual([
    'meta:@@ -1 +1 @@',
    'deletion:-a',
    'addition:+b',
  ]);
});

// Case and outer spaces do not count. `constructor` must give null, although a plain object would
// find an inherited member by that name.
test.each([
  ['C++', 'cpp'],
  [' PY ', 'python'],
  ['Shell', 'bash'],
  ['c#', null],
  ['constructor', null],
  ['', null],
])('a fence named %j is %s', (name, language) => {
  expect(resolveLanguage(name)).toBe(language);
});

test.each([
  ['src/Dockerfile.dev', 'dockerfile'],
  ['a\\b\\Main.PY', 'python'],
  ['x.d.mts', 'typescript'],
  ['x.jsonc', 'json'],
  ['.bashrc', null],
  ['README', null],
  ['x.', null],
  ['dockerfile.', null],
])('the file %s is %s', (path, language) => {
  expect(languageFromPath(path)).toBe(language);
});

// An unknown name becomes the extension itself, but without the characters of a path: `../sh`
// leaves `sh`.
test.each([
  ['python', 'py'],
  ['C++', 'cpp'],
  ['tsx', 'tsx'],
  ['../sh', 'sh'],
  ['constructor', 'constructor'],
  ['', 'txt'],
])('code named %j is saved as file.%s', (name, extension) => {
  expect(extensionOf(name)).toBe(extension);
});
