import { Component, lazy, memo, Suspense, type ReactNode } from 'react';
import { joinClasses } from '../kit/classNames';
import { isTooTangled } from './isTooTangled';
import './markdown.css';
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
  const asWritten = <p className="whitespace-pre-wrap">{source}</p>;
  return (
    <div
      data-markdown-renderer="streaming"
      data-selectable
      className={joinClasses('min-w-0 wrap-break-word', className)}
    >
      {source === '' ? (
        <span data-markdown-empty aria-hidden />
      ) : isTooTangled(source) ? (
        asWritten
      ) : (
        <ShownAsWritten source={source} text={asWritten}>
          <Suspense fallback={asWritten}>
            <MarkdownRenderer source={source} {...rendering} />
          </Suspense>
        </ShownAsWritten>
      )}
    </div>
  );
});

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
