import type { CodeLanguage } from './codeLanguages';

type RuleKind = 'comment' | 'string' | 'number' | 'word' | 'line-keyword' | 'section' | 'attr';

export interface GrammarRule {
  kind: RuleKind;
  pattern: string;
  /**
   * What begins a string or comment that may run over lines. The pattern falls back to
   * matching this alone where the text never ends it.
   */
  opening?: string;
}

export type GrammarLanguage = Exclude<CodeLanguage, 'diff'>;

const startOfLine = String.raw`(?<=^[ \t]*)`;

const quoted = (quote: string): GrammarRule => ({
  kind: 'string',
  pattern: String.raw`${quote}(?:[^${quote}\\]*(?:\\[\s\S][^${quote}\\]*)*${quote})?`,
  opening: quote,
});

const tripleQuoted = (quote: string): GrammarRule => ({
  kind: 'string',
  pattern: String.raw`${quote}{3}(?:[\s\S]*?${quote}{3})?`,
  opening: quote.repeat(3),
});

const doubleQuoted = quoted('"');
const singleQuoted = quoted("'");
const backtickQuoted = quoted('`');

const lineComment: GrammarRule = { kind: 'comment', pattern: String.raw`\/\/[^\r\n]*` };
const blockComment: GrammarRule = {
  kind: 'comment',
  pattern: String.raw`\/\*(?:[\s\S]*?\*\/)?`,
  opening: '/*',
};
const hashComment: GrammarRule = { kind: 'comment', pattern: String.raw`#[^\r\n]*` };
const number: GrammarRule = {
  kind: 'number',
  pattern: String.raw`\b(?:0x[\da-fA-F]+|\d+(?:\.\d+)?)\b`,
};
const word: GrammarRule = { kind: 'word', pattern: String.raw`[A-Za-z_$][\w$-]*` };

// The first character is asked for before the line's start is looked for: a long
// run of blanks would otherwise be walked back through from each of them.
const atLineStart = (kind: RuleKind, first: string, pattern: string): GrammarRule => ({
  kind,
  pattern: `(?=${first})${startOfLine}${pattern}`,
});

const slashes = [
  lineComment,
  blockComment,
  doubleQuoted,
  singleQuoted,
  backtickQuoted,
  number,
  word,
];
const hashes = [hashComment, doubleQuoted, singleQuoted, backtickQuoted, number, word];

/** At each place in a text the first rule that fits wins. */
export const LANGUAGE_GRAMMARS: Readonly<Record<GrammarLanguage, readonly GrammarRule[]>> = {
  c: slashes,
  cpp: slashes,
  css: slashes,
  go: slashes,
  java: slashes,
  javascript: slashes,
  json: slashes,
  sql: slashes,
  typescript: slashes,
  xml: slashes,
  bash: hashes,
  markdown: hashes,
  python: hashes,
  yaml: hashes,
  rust: [
    lineComment,
    blockComment,
    doubleQuoted,
    // A lifetime has the quote before it only.
    { kind: 'string', pattern: String.raw`'(?:\\[^\r\n]+?|[^'\\\r\n])'` },
    number,
    word,
  ],
  dockerfile: [
    atLineStart('comment', '#', String.raw`#[^\r\n]*`),
    atLineStart('line-keyword', '[A-Za-z]', String.raw`[A-Za-z]+(?=[ \t]|$)`),
    doubleQuoted,
    singleQuoted,
    number,
  ],
  toml: [
    atLineStart('section', String.raw`\[`, String.raw`\[\[?[^\]\r\n]+\]\]?`),
    atLineStart('attr', String.raw`[\w-]`, String.raw`[\w-]+(?:[ \t]*\.[ \t]*[\w-]+)*(?=[ \t]*=)`),
    hashComment,
    tripleQuoted('"'),
    tripleQuoted("'"),
    doubleQuoted,
    { kind: 'string', pattern: String.raw`'[^'\r\n]*'` },
    number,
    word,
  ],
};

const words = (list: string): ReadonlySet<string> => new Set(list.split(' '));

export const LITERAL_WORDS = words('false nan nil none null true undefined');

const noWords: ReadonlySet<string> = new Set();

export const LANGUAGE_KEYWORDS: Readonly<Record<GrammarLanguage, ReadonlySet<string>>> = {
  bash: words('case do done elif else esac fi for function if in then until while'),
  c: words(
    'break case char const continue default do double else enum extern float for goto if int long return short signed sizeof static struct switch typedef union unsigned void volatile while',
  ),
  cpp: words(
    'auto bool break case catch char class const continue default delete do double else enum explicit false float for if int namespace new nullptr private protected public return static struct switch template this throw true try typedef typename using virtual void while',
  ),
  css: words('content display flex grid margin padding'),
  dockerfile: words(
    'add arg cmd copy entrypoint env expose from healthcheck label maintainer onbuild run shell stopsignal user volume workdir',
  ),
  go: words(
    'break case chan const continue default defer else fallthrough for func go goto if import interface map package range return select struct switch type var',
  ),
  java: words(
    'abstract assert boolean break byte case catch char class continue default do double else enum extends final finally float for if implements import instanceof int interface long new package permits private protected public record return sealed short static super switch synchronized this throw throws try var void volatile while yield',
  ),
  javascript: words(
    'as async await break case catch class const continue debugger default delete do else export extends finally for from function get if import in instanceof let new of return set static switch throw try typeof var void while with yield',
  ),
  json: words('false null true'),
  markdown: noWords,
  python: words(
    'and as assert async await class def del elif else except finally for from global if import in is lambda not or pass raise return try while with yield',
  ),
  rust: words(
    'as async await break const continue crate dyn else enum extern fn for if impl in let loop match mod move mut pub ref return self static struct super trait type unsafe use where while',
  ),
  sql: words(
    'alter and as by case create delete drop else from group having in insert into join left limit not null on or order right select set table then union update values when where with',
  ),
  toml: noWords,
  typescript: words(
    'as async await break case catch class const continue debugger declare default delete do else export extends finally for from function get if implements import in infer instanceof interface keyof let new never null of override private protected public readonly return satisfies set static string switch throw try type typeof undefined unknown var void while with yield',
  ),
  xml: noWords,
  yaml: words('false null true'),
};
