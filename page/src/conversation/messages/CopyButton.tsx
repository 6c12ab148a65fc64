import { Check, Copy } from 'lucide-react';
import { useCopied } from '../../kit/useCopied';
import { useT } from '../../text/translation';
import { PlainIconButton } from '../../kit/PlainIconButton';

const COPIED_MS = 1400;

export function CopyButton({ text }: { text: string }) {
  const t = useT();
  const { copied, copy } = useCopied<'message'>(COPIED_MS);
  const isCopied = copied !== null;
  return (
    <PlainIconButton
      label={t(isCopied ? 'transcript.copied' : 'transcript.copy')}
      data-copy-message
      onClick={() => void copy('message', text)}
    >
      {isCopied ? <Check aria-hidden className="text-success" /> : <Copy aria-hidden />}
    </PlainIconButton>
  );
}
