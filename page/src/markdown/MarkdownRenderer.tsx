import { createContext, createElement, memo, use, useMemo, type ReactNode } from 'react';
import { SafeLink } from '../kit/SafeLink';
import { useT } from '../text/translation';
import { BotMentionButton } from './BotMentionButton';
import { AS_WRITTEN, createMarkdownReader } from './createMarkdownReader';
import { MarkdownCode } from './MarkdownCode';
import type { MarkdownNode } from './markdownNode';
import { findNotes, mentionPluginFor } from './markdownPlugins';
import { MarkdownTable } from './MarkdownTable';
import type { MarkdownTextProps } from './MarkdownText';
import { SandboxPathChip } from './SandboxPathChip';
import type { MentionBot } from './textPieces';

interface Surroundings {
  bots: readonly MentionBot[];
  onBotMention: ((botId: string) => void) | undefined;
  /** Below the text, in the order of their numbers. */
  notes: readonly MarkdownNode[];
}

/** Beside the blocks, which stay the same while one of these changes. */
const SurroundingsContext = createContext<Surroundings>({
  bots: [],
  onBotMention: undefined,
  notes: [],
});

export default function MarkdownRenderer({
  source,
  mentionBots = NO_BOTS,
  onBotMention,
  streaming = false,
}: Omit<MarkdownTextProps, 'className'>) {
  const mentions = mentionPluginFor(mentionBots);
  const read = useMemo(() => createMarkdownReader(mentions), [mentions]);
  const blocks = useMemo(() => read(source, streaming), [read, source, streaming]);
  const levels = useMemo(() => headingLevels(blocks), [blocks]);
  const notes = useMemo(() => {
    const found = findNotes(blocks);
    return found.length > 0 ? found : NO_NOTES;
  }, [blocks]);
  const surroundings = useMemo(
    () => ({ bots: mentionBots, onBotMention, notes }),
    [mentionBots, onBotMention, notes],
  );
  return (
    <SurroundingsContext value={surroundings}>
      {blocks.map((block, index) => (
        // Text is only ever added to the last one.
        <Block key={index} node={block} level={levels.get(block)} />
      ))}
      {notes.length > 0 && (
        <section data-footnotes>
          <ol>
            {notes.map((note, index) => (
              <li key={index}>{drawChildren(note)}</li>
            ))}
          </ol>
        </section>
      )}
    </SurroundingsContext>
  );
}

const NO_BOTS: readonly MentionBot[] = [];
const NO_NOTES: readonly MarkdownNode[] = [];

/** Drawn again only when it was read again. */
const Block = memo(function Block({ node, level }: { node: MarkdownNode; level?: number }) {
  if (node.type !== 'heading') return draw(node);
  return createElement(`h${node.depth}`, { 'aria-level': level }, drawChildren(node));
});

/**
 * For who goes from heading to heading: below the one of the view that the text stands in, and
 * without the gaps that a writer leaves who chooses a heading for its size.
 */
function headingLevels(blocks: readonly MarkdownNode[]): ReadonlyMap<MarkdownNode, number> {
  const around: number[] = [];
  const levels = new Map<MarkdownNode, number>();
  for (const block of blocks) {
    if (block.type !== 'heading') continue;
    const { depth = 1 } = block;
    while (around.length > 0 && around.at(-1)! >= depth) around.pop();
    around.push(depth);
    levels.set(block, around.length + 2);
  }
  return levels;
}

const drawChildren = ({ children = [] }: MarkdownNode): ReactNode =>
  children.map((child, index) => draw(child, index));

/** What isn't known here isn't drawn: there is no way for a text to bring elements of its own. */
function draw(node: MarkdownNode, key?: number): ReactNode {
  switch (node.type) {
    case 'text':
      return node.value;
    case 'break':
      return <br key={key} />;
    case 'paragraph':
      return <p key={key}>{drawChildren(node)}</p>;
    case 'heading':
      return createElement(`h${node.depth}`, { key }, drawChildren(node));
    case 'emphasis':
      return <em key={key}>{drawChildren(node)}</em>;
    case 'strong':
      return (
        <strong key={key} className="font-semibold">
          {drawChildren(node)}
        </strong>
      );
    case 'delete':
      return <del key={key}>{drawChildren(node)}</del>;
    case 'inlineCode':
      return (
        <code key={key} data-markdown="inline-code">
          {node.value}
        </code>
      );
    case 'link':
      return (
        <SafeLink key={key} href={node.url} className="text-link underline">
          {drawChildren(node)}
        </SafeLink>
      );
    case 'blockquote':
      return <blockquote key={key}>{drawChildren(node)}</blockquote>;
    case 'thematicBreak':
      return <hr key={key} />;
    case 'list':
      return <MarkdownList key={key} node={node} />;
    case 'code':
      return <MarkdownCode key={key} code={node.value ?? ''} language={node.lang ?? ''} />;
    case 'table':
      return <MarkdownTable key={key} node={node} drawCell={drawChildren} />;
    case 'footnoteReference':
      return <NoteNumber key={key} name={node.identifier} />;
    case 'imageText':
      return <ImageText key={key}>{drawChildren(node)}</ImageText>;
    case 'internalPath':
      return node.path && <SandboxPathChip key={key} path={node.path} />;
    case 'botMention':
      return (
        <Mention key={key} botId={node.botId}>
          {drawChildren(node)}
        </Mention>
      );
    case AS_WRITTEN:
      return (
        <p key={key} className="whitespace-pre-wrap">
          {node.value}
        </p>
      );
    default:
      return null;
  }
}

const MarkdownList = ({ node }: { node: MarkdownNode }) =>
  createElement(
    node.ordered ? 'ol' : 'ul',
    {
      dir: 'auto',
      start: node.ordered ? (node.start ?? undefined) : undefined,
      'data-markdown': node.ordered ? 'ordered-list' : 'unordered-list',
    },
    node.children?.map((item, index) => <ListItem key={index} item={item} />),
  );

const ListItem = memo(function ListItem({ item }: { item: MarkdownNode }) {
  const [first, ...others] = item.children ?? [];
  const isTask = typeof item.checked === 'boolean';
  const text = first && (first.type === 'paragraph' ? drawChildren(first) : draw(first));
  return (
    <li data-markdown="list-item">
      {isTask ? (
        <label>
          <input type="checkbox" checked={item.checked!} disabled readOnly />
          {text}
        </label>
      ) : (
        text
      )}
      {others.map((child, index) => draw(child, index))}
    </li>
  );
});

function NoteNumber({ name }: { name: string | undefined }) {
  const { notes } = use(SurroundingsContext);
  return <sup>{notes.findIndex(({ identifier }) => identifier === name) + 1 || '…'}</sup>;
}

function ImageText({ children }: { children: ReactNode }) {
  const t = useT();
  const [alt] = Array.isArray(children) ? children : [];
  return (
    <span data-markdown-image className="text-muted">
      {typeof alt === 'string' && alt.trim()
        ? t('markdown.imageNamed', { alt })
        : t('markdown.image')}
    </span>
  );
}

function Mention({ botId, children }: { botId: string | undefined; children: ReactNode }) {
  const { bots, onBotMention } = use(SurroundingsContext);
  const bot = bots.find(({ id }) => id === botId);
  if (!bot) return children;
  return (
    <BotMentionButton bot={bot} onBotMention={onBotMention}>
      {children}
    </BotMentionButton>
  );
}
