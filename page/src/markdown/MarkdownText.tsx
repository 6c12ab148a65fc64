import {
  Component,
  lazy,
  memo,
  Suspense,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  type ReactNode,
} from 'react';
import { joinClasses } from '../kit/classNames';
import { drawWhenSelected } from '../kit/drawSelected';
import './markdown.css';
import type { MentionBot } from './textPieces';

// The renderer weighs more than the rest of a conversation. It is fetched while the
// room is still being put together, and a text that comes first is shown as written.
const rendererModule = import('./MarkdownRenderer');
const AwaitedRenderer = lazy(() => rendererModule);
// Even if it has come, React would show the text as written for a moment, while it asks for it.
let LoadedRenderer: Awaited<typeof rendererModule>['default'] | undefined;
void rendererModule.then((loaded) => (LoadedRenderer = loaded.default));

/** So many characters of a long text, and as many again whenever their end comes near, or all. */
const DRAWN_AT_ONCE = 8000;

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
  const [MarkdownRenderer] = useState(() => LoadedRenderer ?? AwaitedRenderer);
  const [end, setEnd] = useState(DRAWN_AT_ONCE);
  const isWhole = source.length <= end;
  const shown = isWhole ? source : source.slice(0, source.lastIndexOf('\n', end) + 1 || end);
  const asWritten = <p className="whitespace-pre-wrap">{shown}</p>;
  return (
    <div
      data-markdown-renderer="streaming"
      data-selectable
      dir="auto"
      className={joinClasses('min-w-0 wrap-break-word', className)}
    >
      {source === '' ? (
        <span data-markdown-empty aria-hidden />
      ) : (
        <ShownAsWritten source={shown} text={asWritten}>
          <Suspense fallback={asWritten}>
            <MarkdownRenderer source={shown} {...rendering} />
          </Suspense>
        </ShownAsWritten>
      )}
      {!isWhole && (
        <Nearing
          key={end}
          onNear={() => setEnd(end + DRAWN_AT_ONCE)}
          onSelected={() => setEnd(Infinity)}
        />
      )}
    </div>
  );
});

/** The end of what is drawn so far. */
function Nearing({ onNear, onSelected }: { onNear(): void; onSelected(): void }) {
  const end = useRef<HTMLDivElement>(null);
  const near = useEffectEvent(onNear);
  const selected = useEffectEvent(onSelected);
  useEffect(() => {
    const watcher = new IntersectionObserver(([entry]) => entry?.isIntersecting && near(), {
      rootMargin: '1500px',
      scrollMargin: '1500px',
    });
    watcher.observe(end.current!);
    const stop = drawWhenSelected({ element: end.current!, draw: () => selected() });
    return () => {
      watcher.disconnect();
      stop();
    };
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
