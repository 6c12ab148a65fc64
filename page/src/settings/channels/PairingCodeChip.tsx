import { formatPairingCode } from '@tovrane/shared/telegram';
import { useT } from '../../text/translation';

export function PairingCodeChip({ code }: { code: string }) {
  const t = useT();
  return (
    <span
      role="img"
      aria-label={`${t('channels.pairingCode')}: ${formatPairingCode(code)}`}
      data-selectable
      dir="ltr"
      className="inline-block rounded-lg bg-default px-2 py-0.5 font-mono font-medium tracking-wider text-foreground"
    >
      {formatPairingCode(code)}
    </span>
  );
}
