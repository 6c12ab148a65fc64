/*
 * Maps the elements of a rendered Markdown text to the components that draw them.
 * `MARKDOWN_ELEMENTS` is one constant object, so what differs between texts, the known bots and
 * what a click on one does, reaches `Mention` through `MentionContext` instead. Where a mention or
 * a path cannot be resolved, its children are drawn as they are.
 */
import { createContext, use, type ComponentProps, type ReactNode } from 'react';
import type { Components } from 'streamdown/core';
import { joinClasses } from '../kit/classNames';
import { SafeLink } from '../kit/SafeLink';
import { useT } from '../text/translation';
import { BotMentionButton } from './BotMentionButton';
import { SandboxPathChip } from './SandboxPathChip';
import type { MentionBot } from './textPieces';

interface Mentions {
  bots: readonly MentionBot[];
  onBotMention: ((botId: string) => void) | undefined;
}

/** Beside the elements, which stay the same for all texts: new ones would draw each anew. */
export const MentionContext = createContext<Mentions>({ bots: [], onBotMention: undefined });

type OwnElementProps = Readonly<Record<string, unknown>>;

export function MarkdownLink({ href, className, children, ...link }: ComponentProps<'a'>) {
  // The way back from a footnote, which no link inside a text can go.
  if ('data-footnote-backref' in link) return null;
  // Only the address, the classes and the children are passed on. The other attributes are
  // gathered in `link` just to look for the footnote mark.
  return (
    <SafeLink href={href} className={joinClasses('text-link underline', className)}>
      {children}
    </SafeLink>
  );
}

const OrderedList = ({ start, className, children }: ComponentProps<'ol'>) => (
  <ol dir="auto" start={start} className={className} data-streamdown="ordered-list">
    {children}
  </ol>
);

const UnorderedList = ({ className, children }: ComponentProps<'ul'>) => (
  <ul dir="auto" className={className} data-streamdown="unordered-list">
    {children}
  </ul>
);

const ListItem = ({ className, children }: ComponentProps<'li'>) => (
  <li className={className} data-streamdown="list-item">
    {children}
  </li>
);

function ImageText({ children }: { children?: ReactNode }) {
  const t = useT();
  // Without a description, or with one of spaces alone, the general label is shown. So it is for
  // children that are not a single string.
  return (
    <span data-markdown-image className="text-muted">
      {typeof children === 'string' && children.trim()
        ? t('markdown.imageNamed', { alt: children })
        : t('markdown.image')}
    </span>
  );
}

function Mention({ botid, children }: OwnElementProps) {
  const { bots, onBotMention } = use(MentionContext);
  // Outside a provider the list is empty, so each mention stays plain text. The same happens to an
  // id that no bot in the list has.
  const bot = bots.find((candidate) => candidate.id === botid);
  return bot ? (
    <BotMentionButton bot={bot} onBotMention={onBotMention}>
      {children as ReactNode}
    </BotMentionButton>
  ) : (
    (children as ReactNode)
  );
}

/**
 * The chip is given the path alone. The children are drawn only when the path is absent or empty.
 */
const SandboxPath = ({ path, children }: OwnElementProps) =>
  typeof path === 'string' && path ? <SandboxPathChip path={path} /> : (children as ReactNode);

const Strong = ({ children }: ComponentProps<'strong'>) => (
  <strong className="font-semibold">{children}</strong>
);

/**
 * `mention` and `sandboxpath` must be spelled as in the sanitizer's `tagNames`, and their
 * components can rely only on the attributes allowed there, `botid` and `path`.
 */
export const MARKDOWN_ELEMENTS = {
  a: MarkdownLink,
  strong: Strong,
  ol: OrderedList,
  ul: UnorderedList,
  li: ListItem,
  picture: ImageText,
  mention: Mention,
  sandboxpath: SandboxPath,
} as Components;
