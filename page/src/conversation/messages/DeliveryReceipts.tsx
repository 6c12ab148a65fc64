import { Disclosure } from '@heroui/react';
import { CheckCheck } from 'lucide-react';
import type { DeliveryReceipt } from '../../messages/transcriptRow';
import { useT } from '../../text/translation';

/** What the bot has passed on to teammates, in one line. */
export function DeliveryReceipts({ receipts }: { receipts: readonly DeliveryReceipt[] }) {
  const t = useT();
  const [first] = receipts;
  if (!first) return null;
  const told = ({ recipient, timeLabel }: DeliveryReceipt) =>
    [t('transcript.receipts.one', { name: recipient }), timeLabel].filter(Boolean).join(' · ');

  return (
    <Disclosure
      data-delivery-receipts={receipts.length}
      className="flex flex-col items-center text-sm text-muted"
    >
      <Disclosure.Heading>
        <Disclosure.Trigger className="inline-flex items-center gap-1.5 rounded-md px-2 py-0.5 transition-colors data-hovered:text-foreground">
          <CheckCheck aria-hidden className="size-3.5" />
          {receipts.length === 1
            ? told(first)
            : t('transcript.receipts.many', { count: receipts.length })}
          <Disclosure.Indicator className="ms-0 size-3.5 text-muted" />
        </Disclosure.Trigger>
      </Disclosure.Heading>
      <Disclosure.Content>
        <ul aria-label={t('transcript.receipts.label')} className="py-1 text-center">
          {receipts.map((receipt) => (
            <li key={receipt.id}>{told(receipt)}</li>
          ))}
        </ul>
      </Disclosure.Content>
    </Disclosure>
  );
}
