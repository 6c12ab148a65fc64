/*
 * Shows the deliverable held by the room navigation, with its origin, actions, filing and preview.
 * That navigation state is the one copy on screen: an answer to a filing change and a fresh load
 * after news both go back into it through updateDeliverable, and the pane renders again from
 * there. Refused changes end up in a single problem text, shown by the frame. Once a load answers
 * NOT_FOUND, the frame is left with only that message.
 */
import { Button } from '@heroui/react';
import type { DeliverableView, UpdateDeliverableBody } from '@tovrane/shared/work';
import { Download, ExternalLink, MessageSquare, Trash2 } from 'lucide-react';
import { useCallback, useEffect, useState } from 'react';
import type { ApiClient } from '../../api/ApiClient';
import { useApiClient } from '../../api/ApiClientContext';
import { useLoaded } from '../../api/useLoaded';
import {
  deleteDeliverable,
  getDeliverable,
  updateDeliverable as fileDeliverable,
} from '../../api/work';
import { useAttachmentDownload } from '../../files/card/useAttachmentDownload';
import { FailureLine } from '../../kit/FailureLine';
import { isSafeLink, SafeLink } from '../../kit/SafeLink';
import { usePressed } from '../../kit/usePressed';
import { useCrew, useCrewState } from '../../live/CrewContext';
import { shortenSandboxPaths } from '../../messages/sandboxPaths';
import { useRoomNavigation } from '../../navigation/NavigationContext';
import { useOpenConversation } from '../../navigation/useOpenConversation';
import { formatDateTime } from '../../text/dateFormat';
import { formatByteSize } from '../../text/formatByteSize';
import { useT } from '../../text/translation';
import { BotName } from '../BotName';
import { workFailureText } from '../model/workFailureText';
import { refusalOf } from '../refusalOf';
import { DeliverableFiling } from './DeliverableFiling';
import { DeliverablePreview } from './DeliverablePreview';
import { DetailSection } from './DetailSection';
import { WorkDetailFrame } from './WorkDetailFrame';

/** What a bot handed over: to be looked at, kept, and filed where it belongs. */
export function DeliverablePane() {
  // The open pane is a component of its own because its hooks need a deliverable, and hooks can't
  // be called under a condition.
  const { selectedDeliverable } = useRoomNavigation();
  return selectedDeliverable && <OpenDeliverable deliverable={selectedDeliverable} />;
}

function OpenDeliverable({ deliverable }: { deliverable: DeliverableView }) {
  const t = useT();
  const client = useApiClient();
  const { closeDeliverable, updateDeliverable, openTask, findAndOpen } = useRoomNavigation();
  const [problem, setProblem] = useState<string>();
  const { id } = deliverable;
  // Undefined as long as the deliverable can be found, otherwise the text to show in place of the
  // content.
  const gone = useNews(id);
  const pressed = usePressed();

  // The previous problem is cleared before sending, so an old refusal doesn't stand beside a
  // change that is under way. What refusalOf then gives is set as it is, and undefined leaves the
  // frame without a failure.
  async function change(send: () => Promise<void>) {
    setProblem(undefined);
    setProblem(await refusalOf(send));
  }

  // The server's answer is put into the navigation state, not the picked value. A refused change
  // thus leaves the pickers on what was there before.
  const file = (changes: UpdateDeliverableBody) =>
    change(async () => updateDeliverable(await fileDeliverable(client, id, changes)));
  const remove = () =>
    change(async () => {
      // Closing has to wait for the deletion. If that throws, closeDeliverable isn't reached, and
      // the pane stays open to show the refusal.
      await deleteDeliverable(client, id);
      closeDeliverable(id);
    });

  // Loads the deliverable that replaced this one and opens it in its place. When nothing could be
  // opened, the current one stays and the problem names its title, as the newer title was never
  // loaded.
  async function openLatest(latestId: string) {
    setProblem(undefined);
    const found = await findAndOpen(() => getDeliverable(client, latestId));
    if (!found) setProblem(t('visuals.handoff.unavailableArtifact', { label: title }));
  }

  // The title is also read by openLatest above. That works because openLatest runs only at a
  // press, when this line has long been passed; calling it during rendering before this point
  // would throw.
  const { title, summary, sourcePath, supersededById, attachment, taskId } = deliverable;
  const frame = {
    label: t('work.deliverablePane.deliverable'),
    title: t('work.deliverablePane.deliverable'),
    closeLabel: t('work.deliverablePane.closePreview'),
    onClose: () => closeDeliverable(id),
  };
  // Whoever removes it hears of that from the others before the answer is here.
  if (gone !== undefined && !pressed.isBusy) return <WorkDetailFrame {...frame} failure={gone} />;
  return (
    <WorkDetailFrame
      {...frame}
      failure={problem}
      footer={
        <footer className="flex flex-col items-start gap-1.5 border-t border-separator p-3">
          <Button size="sm" variant="danger-soft" {...pressed.buttonOf('remove', remove)}>
            <Trash2 />
            {t('work.deliverablePane.removeFromDeliverables')}
          </Button>
          <p className="text-xs text-muted">{t('work.deliverablePane.theFileStaysInThe')}</p>
        </footer>
      }
    >
      <div className="flex flex-col gap-3 px-2">
        <div className="flex flex-col gap-1">
          <h3 data-selectable dir="auto" className="text-lg font-semibold wrap-anywhere">
            {title}
          </h3>
          <Origin deliverable={deliverable} />
        </div>
        {supersededById && (
          <NewerVersion id={supersededById} onOpen={() => void openLatest(supersededById)} />
        )}
        {summary && (
          <span
            data-selectable
            dir="auto"
            className="block text-sm wrap-anywhere whitespace-pre-wrap"
          >
            {summary}
          </span>
        )}
        {sourcePath && (
          <p data-deliverable-source className="text-xs wrap-anywhere text-muted">
            <bdi dir="ltr">{shortenSandboxPaths(sourcePath, t('tools.path'))}</bdi>
          </p>
        )}
        <Actions deliverable={deliverable} />
      </div>
      <DetailSection title={t('work.deliverablePane.filedUnder')}>
        <DeliverableFiling deliverable={deliverable} onFile={(changes) => void file(changes)} />
        {taskId && (
          <Button
            size="sm"
            variant="tertiary"
            className="mt-1 ms-2 self-start"
            onPress={() => openTask(taskId)}
          >
            {t('work.deliverablePane.openTheTask')}
          </Button>
        )}
      </DetailSection>
      {attachment && <DeliverablePreview key={attachment.id} attachment={attachment} />}
    </WorkDetailFrame>
  );
}

/** Shows what others change in the open deliverable. Gives what to say once it was deleted. */
function useNews(id: string): string | undefined {
  // The loaded deliverable isn't returned but written to the navigation state, from which the pane
  // gets its prop. The crew's work.deliverables value is handed to useLoaded beside the loader,
  // which ties the load to news about deliverables. useCallback keeps the loader the same function
  // until the id changes.
  const { updateDeliverable } = useRoomNavigation();
  const { value: latest, failure } = useLoaded(
    useCallback((client: ApiClient) => getDeliverable(client, id), [id]),
    useCrewState((crew) => crew.work.deliverables),
    useCrew().askAgain,
  );
  // Runs for a new answer, not for each render. Writing to the navigation state belongs in an
  // effect because it renders other components again.
  useEffect(() => {
    if (latest) updateDeliverable(latest);
  }, [latest, updateDeliverable]);
  // Only NOT_FOUND means that the deliverable is gone. Any other failure, such as a lost
  // connection, gives undefined, and the pane goes on showing what it last had.
  return failure?.code === 'NOT_FOUND' ? workFailureText(failure) : undefined;
}

/** Who made it, when, and how large it is. */
function Origin({ deliverable }: { deliverable: DeliverableView }) {
  const t = useT();
  const { botId, publisherName, createdAt, attachment } = deliverable;
  // A bot still in the crew is shown as it is now. Otherwise the stored publisherName stands in,
  // and with neither the publisher is left out. The non-null mark on the name below holds because
  // that branch is reached only without a bot, when the name made the condition true.
  const bot = useCrewState((crew) => crew.bots.find(({ id }) => id === botId));
  return (
    <p className="flex flex-wrap items-center gap-x-3 gap-y-1 text-xs text-muted">
      {(bot ?? publisherName) && (
        <span data-deliverable-publisher className="min-w-0">
          {bot ? (
            <BotName bot={bot} />
          ) : (
            t('work.deliverablePane.publishedBy', { name: publisherName! })
          )}
        </span>
      )}
      <time data-deliverable-published-at dateTime={createdAt.toISOString()}>
        {formatDateTime(createdAt)}
      </time>
      {attachment && <span>{formatByteSize(attachment.sizeBytes)}</span>}
    </p>
  );
}

/**
 * Only tells of the press. The loading, and the message when it fails, stay with OpenDeliverable,
 * which owns the problem text.
 */
function NewerVersion({ id, onOpen }: { id: string; onOpen(): void }) {
  const t = useT();
  return (
    <div
      data-deliverable-superseded={id}
      className="flex flex-wrap items-center justify-between gap-2 rounded-xl bg-warning-soft py-2 ps-3 pe-2 text-sm text-warning-soft-foreground"
    >
      {t('work.deliverablePane.supersededNotice')}
      <Button data-open-latest-deliverable size="sm" variant="secondary" onPress={onOpen}>
        {t('work.deliverablePane.openLatest')}
      </Button>
    </div>
  );
}

/**
 * Each action appears on its own condition. When none applies the row is empty and hidden by its
 * class, so it leaves no gap in the column around it.
 */
function Actions({ deliverable }: { deliverable: DeliverableView }) {
  const t = useT();
  const openConversation = useOpenConversation();
  const { botId, attachment, messageId, url } = deliverable;
  // A conversation can be opened only with a bot that is in the crew. The press jumps to the
  // message that carried the attachment, or to the deliverable's own message if the attachment
  // names none.
  const isBotKnown = useCrewState((crew) => crew.bots.some(({ id }) => id === botId));
  return (
    <div className="flex flex-wrap gap-2 empty:hidden">
      {attachment && <DownloadAction attachment={attachment} />}
      {url && isSafeLink(url) && (
        <SafeLink href={url} className="button button--sm button--tertiary">
          <ExternalLink />
          {t('work.deliverablePane.openLink')}
        </SafeLink>
      )}
      {botId !== null && isBotKnown && (
        <Button
          size="sm"
          variant="tertiary"
          onPress={() => openConversation(botId, attachment?.messageId ?? messageId)}
        >
          <MessageSquare />
          {t('work.deliverablePane.openInConversation')}
        </Button>
      )}
    </div>
  );
}

/**
 * Apart from Actions so that the download hook is called only when there is an attachment. It
 * returns a fragment, which makes the failure a direct child of the row in Actions: order-last and
 * full width then put it on a line below all the buttons.
 */
function DownloadAction({
  attachment: { id, filename },
}: {
  attachment: NonNullable<DeliverableView['attachment']>;
}) {
  const t = useT();
  const { isRunning, failure, start } = useAttachmentDownload(id, filename);
  return (
    <>
      <Button size="sm" isPending={isRunning} onPress={start}>
        <Download />
        {t('work.deliverablePane.download')}
      </Button>
      {failure && (
        <div className="order-last w-full">
          <FailureLine text={workFailureText(failure)} />
        </div>
      )}
    </>
  );
}
