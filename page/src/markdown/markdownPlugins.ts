// What the page makes of a Markdown tree before it is drawn. Each plugin rewrites it in place.
import type { MarkdownNode } from './markdownNode';
import { createMentionSplitter, splitSandboxPaths, type MentionBot } from './textPieces';

export type TreePlugin = () => (tree: MarkdownNode) => void;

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
export const htmlTextPlugin = replacing(({ type, value = '', position }, parent) => {
  if (type !== 'html') return undefined;
  if (parent.type === 'tableCell' && /^<br\s*\/?>$/i.test(value)) return [{ type: 'break' }];
  const text = textNode(value);
  return [
    BLOCK_PARENTS.has(parent.type) ? { type: 'paragraph', position, children: [text] } : text,
  ];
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
        : { type: 'internalPath', path: piece.value, children: [textNode(piece.value)] },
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
          : { type: 'botMention', botId: piece.bot.id, children: [textNode(piece.value)] },
      );
    },
    ['link', 'linkReference', 'imageText'],
  );
}

let latest = { bots: [] as readonly MentionBot[], names: '[]', plugin: null as TreePlugin | null };

/**
 * The same for all texts until a bot is renamed, comes or goes. The crew's records change whenever a
 * bot starts to think, and with another plugin every text is read again.
 */
export function mentionPluginFor(bots: readonly MentionBot[]): TreePlugin | null {
  if (bots.length === 0) return null;
  if (bots === latest.bots) return latest.plugin;
  const names = JSON.stringify(bots.map(({ id, name }) => [id, name]));
  const plugin = names === latest.names ? latest.plugin : botMentionPlugin(bots);
  latest = { bots, names, plugin };
  return plugin;
}

/** No picture is ever fetched: its description stands in its place. */
export const imageTextPlugin = replacing(({ type, alt }) =>
  type === 'image' || type === 'imageReference'
    ? [{ type: 'imageText', children: alt ? [textNode(alt)] : [] }]
    : undefined,
);

/** Makes links of those that only name where they lead to. */
export const linkReferencePlugin: TreePlugin = () => (tree) => {
  const targets = new Map<string | undefined, string | undefined>();
  replacing(({ type, identifier, url }) => {
    if (type === 'definition' && !targets.has(identifier)) targets.set(identifier, url);
    return undefined;
  })()(tree);
  if (targets.size === 0) return;
  replacing(({ type, identifier, children }) =>
    type === 'linkReference'
      ? [{ type: 'link', url: targets.get(identifier), children }]
      : undefined,
  )()(tree);
};

/** The notes of a text. Some writers make a list of them. */
export const findNotes = (nodes: readonly MarkdownNode[]): MarkdownNode[] =>
  nodes.flatMap((node) => {
    if (node.type === 'footnoteDefinition') return node;
    return node.children && NOTE_PARENTS.has(node.type) ? findNotes(node.children) : [];
  });

const NOTE_PARENTS = new Set(['list', 'listItem', 'blockquote']);
