import {
  Component,
  lazy,
  memo,
  Suspense,
  useEffect,
  useEffectEvent,
  useMemo,
  useRef,
  useState,
  type ReactNode,
} from 'react';
import { joinClasses } from '../kit/classNames';
import { isTooTangled } from './isTooTangled';
import './markdown.css';
import { splitMarkdown } from './splitMarkdown';
import type { MentionBot } from './textPieces';

// The renderer weighs more than the rest of a conversation. It is fetched while the
// room is still being put together, and a text that comes first is shown as written.
const rendererModule = import('./MarkdownRenderer');
const MarkdownRenderer = lazy(() => rendererModule);

export interface MarkdownTextProps {
  source: string;
  className?: string;
  /** Bots whose names become mentions. */
  mentionBots?: readonly MentionBot[];
  onBotMention?: (botId: string) => void;
  /** Whether more of the text is still to come. */
  streaming?: boolean;
}

/** A text of a bot or a person, as they meant it to look. */
export const MarkdownText = memo(function MarkdownText({
  source,
  className,
  ...rendering
}: MarkdownTextProps) {
  const pieces = useMemo(() => (isTooTangled(source) ? splitMarkdown(source) : [source]), [source]);
  const [drawn, setDrawn] = useState(1);
  return (
    <div
      data-markdown-renderer="streaming"
      data-selectable
      dir="auto"
      className={joinClasses('min-w-0 wrap-break-word', className)}
    >
      {source === '' && <span data-markdown-empty aria-hidden />}
      {pieces.slice(0, drawn).map((piece, index) => (
        // Text is only ever added to the last one.
        <MarkdownPiece key={index} source={piece} {...rendering} />
      ))}
      {drawn < pieces.length && <Nearing key={drawn} onNear={() => setDrawn(drawn + 1)} />}
    </div>
  );
});

function MarkdownPiece({ source, ...rendering }: Omit<MarkdownTextProps, 'className'>) {
  const asWritten = <p className="whitespace-pre-wrap">{source}</p>;
  if (source === '') return null;
  if (isTooTangled(source)) return asWritten;
  return (
    <ShownAsWritten source={source} text={asWritten}>
      <Suspense fallback={asWritten}>
        <MarkdownRenderer source={source} {...rendering} />
      </Suspense>
    </ShownAsWritten>
  );
}

/** The end of what is drawn so far. */
function Nearing({ onNear }: { onNear(): void }) {
  const end = useRef<HTMLDivElement>(null);
  const near = useEffectEvent(onNear);
  useEffect(() => {
    const watcher = new IntersectionObserver(([entry]) => entry?.isIntersecting && near(), {
      scrollMargin: '1500px',
    });
    watcher.observe(end.current!);
    return () => watcher.disconnect();
  }, []);
  return <div ref={end} className="h-px" />;
}

interface ShownAsWrittenProps {
  source: string;
  text: ReactNode;
  children: ReactNode;
}

interface ShownAsWrittenState {
  source: string;
  hasFailed: boolean;
}

/** A text nested thousands deep breaks its parser: without this, it would take the room down. */
class ShownAsWritten extends Component<ShownAsWrittenProps, ShownAsWrittenState> {
  override state: ShownAsWrittenState = { source: '', hasFailed: false };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  static getDerivedStateFromProps = (
    { source }: ShownAsWrittenProps,
    state: ShownAsWrittenState,
  ): ShownAsWrittenState | null => (source === state.source ? null : { source, hasFailed: false });

  override render() {
    return this.state.hasFailed ? this.props.text : this.props.children;
  }
}
