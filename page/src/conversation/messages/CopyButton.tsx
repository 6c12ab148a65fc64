import { Check, Copy } from 'lucide-react';
import { useEffect, useState } from 'react';
import { copyWithFallback } from '../../kit/copyWithFallback';
import { useT } from '../../text/translation';
import { FooterButton } from './FooterButton';

const COPIED_MS = 1400;

export function CopyButton({ text }: { text: string }) {
  const t = useT();
  const [copiedAt, setCopiedAt] = useState<number | null>(null);
  useEffect(() => {
    if (copiedAt === null) return undefined;
    const timer = setTimeout(() => setCopiedAt(null), COPIED_MS);
    return () => clearTimeout(timer);
  }, [copiedAt]);

  const isCopied = copiedAt !== null;
  return (
    <FooterButton
      label={t(isCopied ? 'transcript.copied' : 'transcript.copy')}
      data-copy-message
      onClick={async () => {
        if (await copyWithFallback(text)) setCopiedAt(performance.now());
      }}
    >
      {isCopied ? <Check aria-hidden className="text-success" /> : <Copy aria-hidden />}
    </FooterButton>
  );
}
