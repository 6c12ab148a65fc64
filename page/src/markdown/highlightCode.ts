// Tells the parts of code by its words and marks alone.
import './code.css';
import { classifyDiffLines, type DiffLineKind } from './classifyDiffLines';
import {
  LANGUAGE_GRAMMARS,
  LANGUAGE_KEYWORDS,
  LITERAL_WORDS,
  type GrammarLanguage,
  type GrammarRule,
} from './codeGrammars';
import { resolveLanguage } from './codeLanguages';

/**
 * Splits code into runs of text, each with a CSS class or none. `highlightCode` resolves the
 * language name and then goes one of two ways: a diff is classed line by line, any other language
 * by one joined expression that walks the text from match to match. What lies between matches
 * becomes plain tokens, so the tokens joined give the input back. `splitTokensIntoLines` cuts them
 * at line breaks for views that draw line by line.
 */
export interface HighlightToken {
  text: string;
  /** null for plain text. */
  className: string | null;
}

export function highlightCode(text: string, languageName: string | undefined): HighlightToken[] {
  const language = resolveLanguage(languageName);
  const tokens =
    language === null ? [] : language === 'diff' ? highlightDiff(text) : codeTokens(text, language);
  // An unknown language and an empty text both arrive here without tokens, and give one plain
  // token with the whole text.
  return tokens.length > 0 ? tokens : [{ text, className: null }];
}

/** One list of tokens for each line, which knows of comments and strings begun on earlier ones. */
export const highlightLines = (
  lines: readonly string[],
  languageName: string | undefined,
): HighlightToken[][] =>
  lines.length === 0 ? [] : splitTokensIntoLines(highlightCode(lines.join('\n'), languageName));

export function splitTokensIntoLines(tokens: readonly HighlightToken[]): HighlightToken[][] {
  const lines: HighlightToken[][] = [[]];
  for (const { text, className } of tokens) {
    for (const [at, piece] of text.split('\n').entries()) {
      if (at > 0) lines.push([]);
      if (piece) lines.at(-1)!.push({ text: piece, className });
    }
  }
  return lines;
}

function codeTokens(text: string, language: GrammarLanguage): HighlightToken[] {
  const tokens: HighlightToken[] = [];
  const keywords = LANGUAGE_KEYWORDS[language];
  let rules = LANGUAGE_GRAMMARS[language];
  let pattern = joinedPattern(rules);
  let end = 0;

  // The expression is shared through `patterns` and remembers its position. One that was given up
  // midway for fewer rules would otherwise begin the next text there.
  pattern.lastIndex = 0;
  for (let match = pattern.exec(text); match; match = pattern.exec(text)) {
    const [matched] = match;
    // The first group belongs to the first rule, and so on. This holds only while no rule's
    // pattern has a capturing group of its own. A rule must also match at least one character, or
    // the loop would stay in place forever.
    const rule = rules[match.slice(1).findIndex((group) => group !== undefined)]!;

    // Where one never ends, no later one does: looking for each end, a page of
    // opening marks would take seconds.
    if (matched === rule.opening) {
      rules = rules.filter((other) => other !== rule);
      pattern = joinedPattern(rules);
      // Goes back to the start of the mark, so that the remaining rules can still read the same
      // characters.
      pattern.lastIndex = match.index;
      continue;
    }

    if (match.index > end) tokens.push({ text: text.slice(end, match.index), className: null });
    end = match.index + matched.length;
    tokens.push({ text: matched, className: classOf(rule, matched, keywords, text, end) });
  }

  if (end < text.length) tokens.push({ text: text.slice(end), className: null });
  return tokens;
}

function classOf(
  { kind }: GrammarRule,
  matched: string,
  keywords: ReadonlySet<string>,
  text: string,
  end: number,
): string | null {
  if (kind === 'word') return wordClass(matched, keywords, text, end);
  if (kind !== 'line-keyword') return `hljs-${kind}`;
  return keywords.has(matched.toLowerCase()) ? 'hljs-keyword' : null;
}

function wordClass(word: string, keywords: ReadonlySet<string>, text: string, end: number) {
  const lowercased = word.toLowerCase();
  // The order decides: in `if (x)` the keyword comes before the parenthesis is looked at, so only
  // other words are coloured as calls.
  if (LITERAL_WORDS.has(lowercased)) return 'hljs-literal';
  if (keywords.has(lowercased)) return 'hljs-keyword';
  return isCalled(text, end) ? 'hljs-title' : null;
}

/**
 * Sticky, so it matches only right at `lastIndex` and does not search on through the text. Line
 * breaks count as space: `run`, a new line and `(None)` is a call.
 */
const OPENING_PARENTHESIS = /\s*\(/y;

function isCalled(text: string, end: number): boolean {
  OPENING_PARENTHESIS.lastIndex = end;
  return OPENING_PARENTHESIS.test(text);
}

const patterns = new Map<string, RegExp>();

/** Compiled once for the languages that share their rules. */
function joinedPattern(rules: readonly GrammarRule[]): RegExp {
  const source = rules.map((rule) => `(${rule.pattern})`).join('|');
  let pattern = patterns.get(source);
  if (!pattern) patterns.set(source, (pattern = new RegExp(source, 'gm')));
  return pattern;
}

const CLASS_BY_DIFF_LINE: Readonly<Record<DiffLineKind, string | null>> = {
  addition: 'hljs-addition',
  deletion: 'hljs-deletion',
  hunk: 'hljs-meta',
  header: 'hljs-comment',
  context: null,
};

function highlightDiff(text: string): HighlightToken[] {
  const lines = text.split('\n');
  const kinds = classifyDiffLines(lines);
  // Line breaks become plain tokens of their own, so that no line's colour reaches into the next.
  return lines.flatMap((line, at) => [
    ...(at > 0 ? [{ text: '\n', className: null }] : []),
    ...(line ? [{ text: line, className: CLASS_BY_DIFF_LINE[kinds[at]!] }] : []),
  ]);
}
