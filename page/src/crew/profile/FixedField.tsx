import { Pin } from 'lucide-react';
import { useT } from '../../text/translation';

/** A value that belongs to the bot for good. */
export function FixedField({ label, value }: { label: string; value: string }) {
  const t = useT();
  return (
    <p className="flex items-center gap-3 text-sm">
      <span className="w-16 shrink-0 truncate text-muted">{label}</span>
      <span className="min-w-0 flex-1 truncate text-foreground">{value}</span>
      <Pin
        role="img"
        aria-label={t('bots.botFields.fixed')}
        className="size-3.5 shrink-0 text-muted"
      />
    </p>
  );
}
