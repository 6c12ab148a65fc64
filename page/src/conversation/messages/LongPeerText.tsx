import { Button } from '@heroui/react';
import { useState, type ReactNode } from 'react';
import { useT } from '../../text/translation';
import { peerPreviewText } from '../../messages/peerText';

interface LongPeerTextProps {
  text: string;
  /** Somebody looks for this message, so it opens. */
  isFocused: boolean;
  children: ReactNode;
}

/** What teammates tell each other at length: a glance of it, or all of it. */
export function LongPeerText({ text, isFocused, children }: LongPeerTextProps) {
  const t = useT();
  const [isExpanded, setExpanded] = useState(isFocused);
  const [wasFocused, setWasFocused] = useState(isFocused);
  if (isFocused !== wasFocused) {
    setWasFocused(isFocused);
    if (isFocused) setExpanded(true);
  }
  return (
    <>
      {isExpanded ? (
        children
      ) : (
        <p dir="auto" data-peer-preview data-selectable className="line-clamp-2">
          {peerPreviewText(text, t('tools.path'))}
        </p>
      )}
      <Button
        size="sm"
        variant="ghost"
        data-peer-toggle={isExpanded ? 'collapse' : 'expand'}
        onPress={() => setExpanded(!isExpanded)}
        className="-ms-2 mt-1 h-6 px-2 text-muted"
      >
        {t(isExpanded ? 'transcript.peer.hideFull' : 'transcript.peer.showFull')}
      </Button>
    </>
  );
}
