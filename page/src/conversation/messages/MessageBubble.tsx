import type { CSSProperties, ReactNode } from 'react';
import { BubbleFooter, type BubbleFooterProps } from './BubbleFooter';

interface MessageBubbleProps extends Omit<BubbleFooterProps, 'hasTranscript'> {
  /** The colour of the teammate that speaks. */
  peerColor: string | null;
  children: ReactNode;
}

/** What somebody says. */
export function MessageBubble({ peerColor, children, ...footer }: MessageBubbleProps) {
  return (
    <div
      className={`tovrane-bubble-wrap ${footer.isUser ? 'ms-auto' : 'me-auto'}`}
      style={peerColor ? ({ '--peer-accent': peerColor } as CSSProperties) : undefined}
    >
      <div
        data-message-bubble={footer.isUser ? 'user' : 'bot'}
        data-from-bot={peerColor ? true : undefined}
      >
        {children}
      </div>
      <BubbleFooter {...footer} />
    </div>
  );
}
