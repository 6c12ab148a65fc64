/*
 * Lists the deliverables in the order given, each as the richest thing it allows: an attachment
 * card first, else a link, else the bare title. A url is made a link only when isSafeLink accepts
 * it; one that is refused leaves just the title to read. An empty list renders nothing, heading
 * included.
 */
import type { DeliverableView } from '@tovrane/shared/work';
import { AttachmentCard } from '../../files/AttachmentCard';
import { isSafeLink, SafeLink } from '../../kit/SafeLink';
import { useT } from '../../text/translation';
import { DetailSection } from './DetailSection';

/** What came of a task or a goal; nothing while nothing did. */
export function DeliverableList({ deliverables }: { deliverables: readonly DeliverableView[] }) {
  const t = useT();
  if (deliverables.length === 0) return null;
  return (
    <DetailSection title={t('work.goalDetailsPane.deliverables')}>
      <ul className="flex flex-col gap-2 px-2 text-sm">
        {deliverables.map(({ id, title, url, attachment }) => (
          <li key={id} className="min-w-0 break-words">
            {attachment ? (
              <AttachmentCard attachment={attachment} />
            ) : url && isSafeLink(url) ? (
              <SafeLink href={url} className="text-accent hover:underline">
                {title}
              </SafeLink>
            ) : (
              title
            )}
          </li>
        ))}
      </ul>
    </DetailSection>
  );
}
