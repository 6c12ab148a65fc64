import { Check, Copy } from 'lucide-react';
import { useEffect, useState } from 'react';
import { copyWithFallback } from '../../kit/copyWithFallback';
import { IconButton } from '../../kit/IconButton';
import { useT } from '../../text/translation';

const COPIED_MS = 1400;

export function CopyButton({ text }: { text: string }) {
  const t = useT();
  /** Counts the copies, so that another one starts the time anew. */
  const [copies, setCopies] = useState(0);
  const [shownCopies, setShownCopies] = useState(0);
  const isCopied = copies > shownCopies;

  useEffect(() => {
    const timer = setTimeout(() => setShownCopies(copies), COPIED_MS);
    return () => clearTimeout(timer);
  }, [copies]);

  return (
    <IconButton
      label={t(isCopied ? 'transcript.copied' : 'transcript.copy')}
      data-copy-message
      className="size-6 text-muted"
      onPress={async () => {
        if (await copyWithFallback(text)) setCopies((count) => count + 1);
      }}
    >
      {isCopied ? (
        <Check aria-hidden className="size-3.5 text-success" />
      ) : (
        <Copy aria-hidden className="size-3.5" />
      )}
    </IconButton>
  );
}
