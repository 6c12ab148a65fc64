import { useState } from 'react';
import { CopyButton } from './CopyButton';
import type { MessageAction } from './MessageContext';
import { MessageMenu } from './MessageMenu';
import { VoiceTranscript } from './VoiceTranscript';

export interface BubbleFooterProps {
  text: string;
  timeLabel: string;
  title: string;
  isUser: boolean;
  /** Absent while nothing can be done with the message yet. */
  onAction: ((action: MessageAction) => void) | undefined;
  showTranscript?: boolean;
}

/** When a message came and what to do with it, beside the message while it is pointed at. */
export function BubbleFooter({
  text,
  timeLabel,
  title,
  isUser,
  onAction,
  showTranscript = false,
}: BubbleFooterProps) {
  const [isOpen, setOpen] = useState(false);
  const items = [
    <CopyButton key="copy" text={text} />,
    showTranscript && text.trim() && (
      <VoiceTranscript key="transcript" text={text} isUser={isUser} onOpenChange={setOpen} />
    ),
    onAction && (
      <MessageMenu
        key="menu"
        placement={isUser ? 'bottom end' : 'bottom start'}
        onAction={onAction}
        onOpenChange={setOpen}
      />
    ),
    <time key="time" title={title} className="px-1 text-xs text-muted tabular-nums">
      {timeLabel}
    </time>,
  ];
  return (
    <div
      data-bubble-footer
      data-footer-side={isUser ? 'start' : 'end'}
      data-transcript-open={isOpen || undefined}
      className="tovrane-bubble-footer"
    >
      <div data-footer-tone={isUser ? 'user' : 'bot'} className="tovrane-bubble-footer-pill">
        {isUser ? items.toReversed() : items}
      </div>
    </div>
  );
}
