/*
 * Lays out a handoff as up to four sections: the outcome, the files handed over, the open points
 * and the decisions for the person. The block is only read here; whatever a press does goes out
 * through the actions object, which is passed down to the file rows and the decision cards. A file
 * row calls openFile, and an option of a decision calls draftReply. Each component that shows free
 * text asks for its own shortener, and that text stands in bdi elements so that its writing
 * direction can't disturb what is around it.
 */
import { Button, Chip } from '@heroui/react';
import type {
  VisualHandoffBlock,
  VisualHandoffDecision,
  VisualHandoffItem,
} from '@tovrane/shared/visuals';
import { Check, CircleDashed, FileText, MessageCircleQuestion } from 'lucide-react';
import type { ReactNode } from 'react';
import type { HandoffActions } from '../../navigation/useHandoffActions';
import { useT } from '../../text/translation';
import { isFiledItem } from '../isFiledItem';
import { useShortPaths } from '../useShortPaths';

/**
 * The actions come from the caller, so nothing below needs to know how a file is opened or where a
 * draft goes.
 */
interface HandoffBlockProps {
  block: VisualHandoffBlock;
  actions: HandoffActions;
}

/** What came out of a bot's work, and what waits for the person now. */
export function HandoffBlock({ block, actions }: HandoffBlockProps) {
  const t = useT();
  const shorten = useShortPaths();
  // The three lists are read without a fallback, so each must be an array, if only an empty one.
  // The revision may be undefined.
  const { revision, outcome, readyToReview, stillOpen, waitingOnYou } = block;
  // An item counts as ready only if it is published and isFiledItem accepts it as well. With one
  // published and filed item, one published but not filed and one superseded, the header gets
  // ready 1 and total 3.
  const published = readyToReview.filter(
    (item) => item.status === 'published' && isFiledItem(item),
  );

  // The outcome is there in every handoff, while each of the other sections is left out when its
  // list is empty, so no heading stands over nothing. The revision is compared with undefined and
  // not tested for truth, so a revision 0 would still get its chip. Decisions are keyed by their
  // id, which therefore has to be unique within the block, whereas the other lists use the
  // position.
  return (
    <div
      data-visual-block="handoff"
      data-handoff-card
      data-handoff-revision={revision}
      className="flex flex-col divide-y divide-separator text-sm wrap-anywhere *:py-3.5 *:first:pt-0 *:last:pb-0"
    >
      <HandoffSection
        name="outcome"
        title={t('visuals.handoff.outcome')}
        aside={
          revision !== undefined && (
            <Chip size="sm" variant="soft">
              {t('visuals.handoff.revision', { version: revision })}
            </Chip>
          )
        }
      >
        <p className="whitespace-pre-line">
          <bdi>{shorten(outcome)}</bdi>
        </p>
      </HandoffSection>

      {readyToReview.length > 0 && (
        <HandoffSection
          name="ready-to-review"
          title={t('visuals.handoff.readyToReview')}
          aside={
            <span data-handoff-filed-count className="text-xs text-muted tabular-nums">
              {t('visuals.handoff.filedCount', {
                ready: published.length,
                total: readyToReview.length,
              })}
            </span>
          }
        >
          <ul className="flex flex-col gap-2.5">
            {readyToReview.map((item, index) => (
              // Files may share a name, and none of them moves.
              <HandedOverItem key={index} item={item} actions={actions} />
            ))}
          </ul>
        </HandoffSection>
      )}

      {stillOpen.length > 0 && (
        <HandoffSection name="still-open" title={t('visuals.handoff.stillOpen')}>
          <ul className="flex flex-col gap-1.5">
            {stillOpen.map(({ item, owner, blocker }, index) => (
              <li key={index} className="flex gap-2">
                <CircleDashed aria-hidden className="mt-0.5 size-4 shrink-0 text-muted" />
                <div className="min-w-0">
                  <bdi>{shorten(item)}</bdi>
                  {owner && (
                    <span className="text-xs text-muted">
                      {' '}
                      · <bdi>{owner}</bdi>
                    </span>
                  )}
                  {blocker && (
                    <p className="text-xs text-muted">
                      <bdi>{shorten(blocker)}</bdi>
                    </p>
                  )}
                </div>
              </li>
            ))}
          </ul>
        </HandoffSection>
      )}

      {waitingOnYou.length > 0 && (
        <HandoffSection
          name="waiting-on-you"
          title={
            <span className="flex items-center gap-1.5 text-accent-soft-foreground">
              <MessageCircleQuestion aria-hidden className="size-4" />
              {t('visuals.handoff.waitingOnYou')}
            </span>
          }
        >
          <p className="-mt-1.5 text-xs text-muted">{t('visuals.handoff.reviewThenSendHint')}</p>
          {waitingOnYou.map((decision) => (
            <DecisionCard key={decision.id} decision={decision} actions={actions} />
          ))}
        </HandoffSection>
      )}
    </div>
  );
}

/**
 * The name goes only into a data attribute and is never shown. The title may be an element, as the
 * last section passes an icon with its text.
 */
interface HandoffSectionProps {
  name: string;
  title: ReactNode;
  aside?: ReactNode;
  children: ReactNode;
}

/**
 * The frame that the sections have in common. An aside that is false or undefined renders nothing,
 * so callers can pass a condition straight in.
 */
const HandoffSection = ({ name, title, aside, children }: HandoffSectionProps) => (
  <section data-handoff-section={name} className="flex flex-col gap-2">
    <header className="flex items-center justify-between gap-2">
      <h3 className="font-semibold">{title}</h3>
      {aside}
    </header>
    {children}
  </section>
);

/**
 * One file of the handoff. Its status decides about the chip and isFiledItem about the button,
 * separately, so an item can have a chip and still be opened.
 */
function HandedOverItem({ item, actions }: { item: VisualHandoffItem; actions: HandoffActions }) {
  const t = useT();
  const shorten = useShortPaths();
  const { status, owner, version, note, deliverableId, attachmentId } = item;
  // Shortened once, because the same text is shown in the row and handed to openFile as the label.
  // The two ids go along unchanged.
  const label = shorten(item.label);
  // Empty parts are dropped before joining, so the separator appears only between two real ones:
  // “Design” and “final” give “Design · final”, “Design” alone stays “Design”. With neither, the
  // text is empty and its paragraph is left out.
  const details = [owner, note && shorten(note)].filter(Boolean).join(' · ');
  // Published is the normal case and gets no chip; superseded gets the warning colour, any other
  // status the default one. The status is also part of the translation key, so a new status needs
  // a text of that name. Nothing here waits for openFile: void drops what it returns.
  return (
    <li
      data-handoff-artifact
      data-artifact-status={status}
      data-deliverable-id={deliverableId}
      className="flex items-center gap-2.5"
    >
      <FileText aria-hidden className="size-4 shrink-0 self-start text-muted mt-0.5" />
      <div className="min-w-0 flex-1">
        <div className="flex flex-wrap items-center gap-x-2 gap-y-0.5">
          <bdi className="min-w-0">{label}</bdi>
          {version !== undefined && (
            <span className="text-xs text-muted">{t('visuals.handoff.revision', { version })}</span>
          )}
          {status !== 'published' && (
            <Chip size="sm" variant="soft" color={status === 'superseded' ? 'warning' : 'default'}>
              {t(`visuals.handoff.${status}`)}
            </Chip>
          )}
        </div>
        {details && (
          <p className="text-xs text-muted">
            <bdi>{details}</bdi>
          </p>
        )}
      </div>
      {isFiledItem(item) ? (
        <Button
          size="sm"
          variant="secondary"
          data-handoff-open
          onPress={() => void actions.openFile({ label, deliverableId, attachmentId })}
        >
          {t('visuals.handoff.open')}
        </Button>
      ) : (
        <span className="shrink-0 text-xs text-muted">{t('visuals.handoff.notAttached')}</span>
      )}
    </li>
  );
}

interface DecisionCardProps {
  decision: VisualHandoffDecision;
  actions: HandoffActions;
}

/**
 * One question with its possible answers. Recommendation and consequence are optional, and an
 * empty text counts as none.
 */
function DecisionCard({ decision, actions }: DecisionCardProps) {
  const t = useT();
  const shorten = useShortPaths();
  const { id, question, recommendation, consequence, options } = decision;
  // Pressing an option passes its replyText to draftReply in full, while the label on the button
  // is shortened. The data attribute joins the decision's id and the option's position, so the
  // second option of a decision “d1” is “d1:1”, even if two options have the same label.
  return (
    <div
      data-decision-card={id}
      className="flex flex-col gap-2 rounded-xl bg-surface-secondary p-3"
    >
      <p className="font-medium">
        <bdi>{shorten(question)}</bdi>
      </p>
      {recommendation && (
        <p className="flex gap-1.5">
          <Check aria-hidden className="mt-0.5 size-4 shrink-0 text-success" />
          <span className="min-w-0">
            <span className="text-muted">{t('visuals.handoff.recommendation')}: </span>
            <bdi>{shorten(recommendation)}</bdi>
          </span>
        </p>
      )}
      {consequence && (
        <p>
          <span className="text-muted">{t('visuals.handoff.consequence')}: </span>
          <bdi>{shorten(consequence)}</bdi>
        </p>
      )}
      <div className="mt-0.5 flex flex-wrap gap-2">
        {options.map(({ label, replyText }, index) => (
          <Button
            // Options may share a label, and none of them moves.
            key={index}
            size="sm"
            variant="outline"
            data-decision-option={`${id}:${index}`}
            className="h-auto min-h-8 max-w-full py-1 whitespace-normal"
            onPress={() => actions.draftReply(replyText)}
          >
            <bdi>{shorten(label)}</bdi>
          </Button>
        ))}
      </div>
    </div>
  );
}
