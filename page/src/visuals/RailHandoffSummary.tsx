import { Button } from '@heroui/react';
import type { BotWithSandbox } from '@tovrane/shared/rest';
import type { VisualHandoffDecision, VisualHandoffItem } from '@tovrane/shared/visuals';
import { ArrowUpRight, FileText, MessageCircleQuestion } from 'lucide-react';
import { Button as PlainButton } from 'react-aria-components/Button';
import { useOpenTranscript } from '../chat/useOpenTranscript';
import { useRoomNavigation } from '../navigation/NavigationContext';
import { useHandoffActions } from '../navigation/useHandoffActions';
import { useT } from '../text/translation';
import { findLatestHandoff } from './findLatestHandoff';
import { isFiledItem } from './isFiledItem';
import { useShortPaths } from './useShortPaths';

const FILES_SHOWN = 4;

/** What the bot handed back last, at hand while the conversation goes on. */
export function RailHandoffSummary({ bot }: { bot: BotWithSandbox }) {
  const t = useT();
  const shorten = useShortPaths();
  const { openConversation } = useRoomNavigation();
  const latest = findLatestHandoff(useOpenTranscript(bot.id));
  if (!latest) return null;

  const { outcome, readyToReview, waitingOnYou } = latest.block;
  const files = readyToReview.filter(isFiledItem);
  return (
    <section data-rail-handoff className="flex flex-col gap-3 px-5 py-3 text-sm wrap-anywhere">
      <div>
        <header className="-me-2 flex items-center justify-between">
          <h3 className="font-medium">{t('visuals.handoff.currentHandoff')}</h3>
          <Button
            size="sm"
            variant="ghost"
            data-rail-jump-handoff
            className="text-muted"
            onPress={() => openConversation(bot.id, latest.messageId)}
          >
            {t('visuals.handoff.jumpToCard')}
          </Button>
        </header>
        <p className="line-clamp-3 text-muted">
          <bdi>{shorten(outcome)}</bdi>
        </p>
      </div>
      {files.length > 0 && (
        <div>
          <h4 className="text-xs text-muted">
            {t('visuals.handoff.readyToReview')} ({files.length})
          </h4>
          {files.slice(0, FILES_SHOWN).map((file, index) => (
            // Files may share a name, and none of them moves.
            <FileLine key={index} file={file} />
          ))}
        </div>
      )}
      {waitingOnYou.length > 0 && (
        <div data-rail-pending-decisions className="flex flex-col gap-2">
          <h4 className="flex items-center gap-1.5 text-xs text-accent-soft-foreground">
            <MessageCircleQuestion aria-hidden className="size-3.5" />
            {t('visuals.handoff.pendingDecisions', { count: waitingOnYou.length })}
          </h4>
          {waitingOnYou.map((decision) => (
            <DecisionLine key={decision.id} decision={decision} />
          ))}
        </div>
      )}
    </section>
  );
}

function FileLine({ file }: { file: VisualHandoffItem }) {
  const { openFile } = useHandoffActions();
  const label = useShortPaths()(file.label);
  const { deliverableId, attachmentId } = file;
  return (
    <PlainButton
      data-rail-handoff-file
      className="-mx-2 flex w-[calc(100%+1rem)] cursor-(--cursor-interactive) items-center gap-2 rounded-lg px-2 py-1.5 text-start outline-none hover:bg-default data-focus-visible:ring-2 data-focus-visible:ring-focus"
      onPress={() => void openFile({ label, deliverableId, attachmentId })}
    >
      <FileText aria-hidden className="size-4 shrink-0 text-muted" />
      <span dir="auto" className="min-w-0 flex-1 truncate">
        {label}
      </span>
      <ArrowUpRight aria-hidden className="size-4 shrink-0 text-muted rtl:-scale-x-100" />
    </PlainButton>
  );
}

/** An option only writes into the composer, as in the conversation. */
function DecisionLine({ decision }: { decision: VisualHandoffDecision }) {
  const shorten = useShortPaths();
  const { draftReply } = useHandoffActions();
  return (
    <div className="flex flex-col gap-1.5">
      <p>
        <bdi>{shorten(decision.question)}</bdi>
      </p>
      <div className="flex flex-wrap gap-1.5">
        {decision.options.map(({ label, replyText }, index) => (
          <Button
            // Options may share a label, and none of them moves.
            key={index}
            size="sm"
            variant="outline"
            data-rail-decision-option={`${decision.id}:${index}`}
            className="h-auto min-h-8 max-w-full py-1 whitespace-normal"
            onPress={() => draftReply(replyText)}
          >
            <bdi>{shorten(label)}</bdi>
          </Button>
        ))}
      </div>
    </div>
  );
}
