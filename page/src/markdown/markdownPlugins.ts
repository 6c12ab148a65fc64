// What the page makes of a Markdown tree before it is drawn. Each plugin rewrites it in place.
import { createMentionSplitter, splitSandboxPaths, type MentionBot } from './textPieces';

/** As much of a tree's node as is read and written here. */
interface MarkdownNode {
  type: string;
  value?: string;
  alt?: string | null;
  url?: string;
  children?: MarkdownNode[];
  data?: { hName: string; hProperties?: Record<string, string> };
}

type TreePlugin = () => (tree: MarkdownNode) => void;

const textNode = (value: string): MarkdownNode => ({ type: 'text', value });

/** Gives what stands in a node's place, or undefined to look inside it. */
type Replace = (node: MarkdownNode, parent: MarkdownNode) => MarkdownNode[] | undefined;

function replaceInside(parent: MarkdownNode, replace: Replace, closed: readonly string[]): void {
  if (!parent.children || closed.includes(parent.type)) return;
  parent.children = parent.children.flatMap((child) => {
    const replaced = replace(child, parent);
    if (!replaced) replaceInside(child, replace, closed);
    return replaced ?? child;
  });
}

const replacing =
  (replace: Replace, closed: readonly string[] = []): TreePlugin =>
  () =>
  (tree) =>
    replaceInside(tree, replace, closed);

const BLOCK_PARENTS = new Set(['root', 'blockquote', 'listItem', 'footnoteDefinition']);

/** HTML is read as it was written. Only in a table there is no other way to break a line. */
export const htmlTextPlugin = replacing(({ type, value = '' }, parent) => {
  if (type !== 'html') return undefined;
  if (parent.type === 'tableCell' && /^<br\s*\/?>$/i.test(value)) return [{ type: 'break' }];
  const text = textNode(value);
  return [BLOCK_PARENTS.has(parent.type) ? { type: 'paragraph', children: [text] } : text];
});

/** Bots write line by line, and mean each line. */
export const lineBreakPlugin = replacing(({ type, value }) => {
  if (type !== 'text' || !value || !/[\r\n]/.test(value)) return undefined;
  return value
    .split(/\r\n?|\n/)
    .flatMap((line, at) => [
      ...(at > 0 ? [{ type: 'break' }] : []),
      ...(line ? [textNode(line)] : []),
    ]);
});

export const sandboxPathPlugin = replacing(
  ({ type, value = '' }) => {
    if (type !== 'text' && type !== 'inlineCode') return undefined;
    const pieces = splitSandboxPaths(type === 'text' ? value : value.trim());
    const isWhole = pieces.length === 1 && pieces[0]!.kind === 'path';
    if (type === 'inlineCode' ? !isWhole : pieces.every((piece) => piece.kind === 'text'))
      return undefined;
    return pieces.map((piece) =>
      piece.kind === 'text'
        ? textNode(piece.value)
        : {
            type: 'internalPath',
            data: { hName: 'sandboxpath', hProperties: { path: piece.value } },
            children: [textNode(piece.value)],
          },
    );
  },
  ['link', 'linkReference'],
);

export function botMentionPlugin(bots: readonly MentionBot[]): TreePlugin {
  const split = createMentionSplitter(bots);
  return replacing(
    ({ type, value }) => {
      if (type !== 'text' || !value?.includes('@')) return undefined;
      return split(value).map((piece) =>
        piece.kind === 'text'
          ? textNode(piece.value)
          : {
              type: 'botMention',
              data: { hName: 'mention', hProperties: { botid: piece.bot.id } },
              children: [textNode(piece.value)],
            },
      );
    },
    ['link', 'linkReference', 'imageText'],
  );
}

/** The sanitizer knows "https" in small letters only, and would take any other address away. */
export const linkSchemePlugin = replacing((node) => {
  if (node.url) node.url = node.url.replace(/^https:/i, 'https:');
  return undefined;
});

/**
 * No picture is ever fetched. Left as images, they would be replaced by the renderer's
 * own English notice before the page could draw anything in their place.
 */
export const imageTextPlugin = replacing(({ type, alt }) =>
  type === 'image' || type === 'imageReference'
    ? [{ type: 'imageText', data: { hName: 'picture' }, children: alt ? [textNode(alt)] : [] }]
    : undefined,
);
