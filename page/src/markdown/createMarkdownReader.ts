// Reads a Markdown text as it grows. What is finished is read once: only the last block, the last
// item of a list and the last row of a table can still change.
import { fromMarkdown } from 'mdast-util-from-markdown';
import { gfmFromMarkdown } from 'mdast-util-gfm';
import { gfm } from 'micromark-extension-gfm';
import remend from 'remend';
import { addressTargets, targetsOf } from './addressTargets';
import { isTooTangled } from './isTooTangled';
import type { MarkdownNode } from './markdownNode';
import {
  htmlTextPlugin,
  imageTextPlugin,
  lineBreakPlugin,
  linkReferencePlugin,
  sandboxPathPlugin,
  type TreePlugin,
} from './markdownPlugins';

/** A block of this kind is too tangled to be read, and shown as written. */
export const AS_WRITTEN = 'asWritten';

interface Reading {
  source: string;
  finished: readonly MarkdownNode[];
  /** The list or table that goes on, with what is finished of it. */
  open: MarkdownNode | null;
  /** The lines that the rest is read after: without them, a row would be no row. */
  head: string;
  /** Where the rest begins. */
  from: number;
  blocks: readonly MarkdownNode[];
}

const NOTHING: Reading = { source: '', finished: [], open: null, head: '', from: 0, blocks: [] };

/** A list of one item, or a table of one row, is read as a whole. */
const WHOLE_PARTS: Readonly<Record<string, number>> = { list: 1, table: 2 };

// "9:00~12:00, 13:00~18:00" strikes nothing out.
const OPTIONS = {
  extensions: [gfm({ singleTilde: false }), addressTargets],
  mdastExtensions: [gfmFromMarkdown()],
};
/** A link that is still being written is no link yet, and "$$" means nothing here. */
const COMPLETION = { linkMode: 'text-only', katex: false } as const;

/** Gives the blocks of a text. Those that have not changed stay the same objects. */
export function createMarkdownReader(mentions: TreePlugin | null = null) {
  const plugins = [
    linkReferencePlugin,
    htmlTextPlugin,
    lineBreakPlugin,
    sandboxPathPlugin,
    imageTextPlugin,
    ...(mentions ? [mentions] : []),
  ].map((plugin) => plugin());
  let targets = '';
  let last = NOTHING;
  /** The last whole lines in which nothing was finished yet: a word more changes nothing about that. */
  let unfinishedLines = '';

  return (text: string, isGrowing = false): readonly MarkdownNode[] => {
    const source = text.includes('\r') ? text.replaceAll(/\r\n?/g, '\n') : text;
    const before = targets;
    targets = targetsOf(source);
    const isContinued = targets === before && source.startsWith(last.source.slice(0, last.from));
    last = readOn(isContinued ? last : NOTHING, source, isGrowing);
    const isEmpty = !isGrowing && !last.blocks.some(isSeen);
    return isEmpty ? [{ type: AS_WRITTEN, value: source }] : last.blocks;
  };

  function readOn(before: Reading, source: string, isGrowing: boolean): Reading {
    let { open, head, from } = before;
    const finished = [...before.finished];
    const stopAt = (blocks: readonly MarkdownNode[]): Reading => ({
      source,
      finished,
      open,
      head,
      from,
      blocks: [...finished, ...blocks],
    });

    for (;;) {
      const rest = source.slice(from);
      const code = open ? null : readCode(rest);
      if (code) {
        if (code.end === null) return stopAt([code.block]);
        finished.push(code.block);
        from += code.end;
        continue;
      }

      if (isTooTangled(rest)) {
        const end = rest.trimEnd().lastIndexOf('\n\n');
        if (open) finished.push(open);
        open = null;
        head = '';
        if (end <= 0) return stopAt([{ type: AS_WRITTEN, value: rest }]);
        finished.push({ type: AS_WRITTEN, value: rest.slice(0, end) });
        from += end;
        continue;
      }

      // Only whole lines, as they were written, tell what is finished. What is left is mended.
      const preface = targets + head;
      const wholeLines = rest.slice(0, rest.lastIndexOf('\n') + 1);
      const isKnown = preface + wholeLines === unfinishedLines;
      const whole = isKnown ? [] : parse(preface, wholeLines);
      const blocks = join(open, whole);
      const newest = blocks.at(-1);
      const parts = newest?.children ?? [];
      const isDivided = parts.length > (WHOLE_PARTS[newest?.type ?? ''] ?? Infinity);
      const unfinished = isDivided ? parts.at(-1) : newest;
      const lineOf = (node: MarkdownNode) => node.position!.start.line - 1 - lineCount(preface);
      const end = whole.length > 0 ? lineStart(rest, lineOf(unfinished!)) : 0;
      if (!newest || end === 0) {
        unfinishedLines = preface + wholeLines;
        return stopAt(join(open, parse(preface, isGrowing ? remend(rest, COMPLETION) : rest)));
      }

      const isNewTable = newest.type === 'table' && lineOf(newest) >= 0;
      if (!isDivided || newest.type !== 'table') head = '';
      else if (isNewTable) head = lines(rest, lineOf(newest), 2);
      finished.push(...blocks.slice(0, -1));
      open = isDivided ? { ...newest, children: parts.slice(0, -1) } : null;
      from += end;
    }
  }

  function parse(preface: string, text: string): MarkdownNode[] {
    const tree = fromMarkdown(preface + text, OPTIONS) as MarkdownNode;
    for (const rewrite of plugins) rewrite(tree);
    const linesOfTargets = lineCount(targets);
    return tree.children!.filter(
      ({ type, position }) => type !== 'definition' && position!.start.line > linesOfTargets,
    );
  }
}

const CODE_START = /^(`{3,}|~{3,})([^`\n]*)(?:\n|$)/;

/** Code needs no reading, however long it grows. */
function readCode(text: string): { block: MarkdownNode; end: number | null } | null {
  const [start, fence, info] = CODE_START.exec(text) ?? [];
  if (start === undefined || !fence) return null;
  const closing = new RegExp(`^ {0,3}${fence[0]}{${fence.length},}[ \\t]*(?:\\n|$)`, 'gm');
  closing.lastIndex = start.length;
  const end = text[start.length - 1] === '\n' ? closing.exec(text) : null;
  const block = {
    type: 'code',
    lang: info?.trim().split(/\s/)[0] || null,
    value: text.slice(start.length, end?.index).replace(/\n$/, ''),
  };
  // Without the end of its line, it may still become "```js", which closes nothing.
  return { block, end: end?.[0].endsWith('\n') ? end.index + end[0].length : null };
}

/** Of "#" or "***", Markdown leaves nothing that anybody could read. */
const isSeen = ({ type, value, children }: MarkdownNode): boolean =>
  type === 'imageText' || Boolean(value?.trim()) || (children?.some(isSeen) ?? false);

/** What has come to a list or a table, if it still is one. */
function join(open: MarkdownNode | null, read: readonly MarkdownNode[]): readonly MarkdownNode[] {
  if (!open) return read;
  const [first, ...others] = read;
  if (first?.type !== open.type || first.ordered !== open.ordered) return [open, ...read];
  const added = open.type === 'table' ? first.children!.slice(1) : first.children!;
  const { position } = first;
  return [{ ...open, position, children: [...open.children!, ...added] }, ...others];
}

const lineCount = (text: string) => text.split('\n').length - 1;

/** Where the line with that number begins, counted from 0. */
function lineStart(text: string, line: number): number {
  let start = 0;
  for (let at = 0; at < line; at++) start = text.indexOf('\n', start) + 1;
  return start;
}

const lines = (text: string, first: number, count: number) =>
  text.slice(lineStart(text, first), lineStart(text, first + count));
