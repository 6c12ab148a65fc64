/*
 * Turns a chat message into a task or a deliverable. The shared `messageWork` holds the message
 * together with the action chosen for it, and the action decides which of two dialogs gets the
 * message. The task path fills the general form for new tasks from the message and opens the task
 * once it exists. The deliverable path asks for a title, saves, and then shows a confirmation in
 * place of the form.
 */
import { Button, Modal } from '@heroui/react';
import type { DeliverableView } from '@tovrane/shared/work';
import { CircleCheck } from 'lucide-react';
import { useState } from 'react';
import { useApiClient } from '../../api/ApiClientContext';
import { createDeliverable, listActiveGoals } from '../../api/work';
import { DialogForm } from '../../kit/DialogForm';
import { RequestDialog, useCloseDialog } from '../../kit/RequestDialog';
import { useAnswer } from '../../live/useAnswer';
import { useRoomDialogs } from '../../navigation/DialogsContext';
import { useRoomNavigation } from '../../navigation/NavigationContext';
import type { MessageWorkRequest } from '../../navigation/roomDialogs';
import { useT } from '../../text/translation';
import { refusalOf } from '../refusalOf';
import { NewTask } from './NewTaskDialog';
import { suggestedTaskTitle, taskDraftFromMessage } from './taskFromMessage';
import { TitleField } from './TitleField';

/**
 * Taken from the request's own type, so the forms below follow whatever a request carries.
 */
type Message = MessageWorkRequest['message'];

/** Makes something of a message: a task, or a deliverable. */
export function MessageWorkDialogs() {
  const { messageWork, setMessageWork } = useRoomDialogs();
  // Gives the message to the dialog whose action matches and null to the other. With the action
  // 'task' the first dialog gets the message and the second null; with no request both get null.
  const requestFor = (action: MessageWorkRequest['action']) =>
    messageWork?.action === action ? messageWork.message : null;
  // One function serves both dialogs, as there is only one request to clear.
  const close = () => setMessageWork(null);
  return (
    <>
      <RequestDialog request={requestFor('task')} onClose={close} size="md">
        {(message) => <NewTaskFromMessage message={message} />}
      </RequestDialog>
      <RequestDialog request={requestFor('deliverable')} onClose={close}>
        {(message) => <SaveMessageDeliverableDialog message={message} />}
      </RequestDialog>
    </>
  );
}

function NewTaskFromMessage({ message }: { message: Message }) {
  const { openTask } = useRoomNavigation();
  // The answer is not always a list, hence the `Array.isArray` check below. Until a list is there,
  // the form works with no goals to choose from and does not have to wait.
  const goals = useAnswer(listActiveGoals);
  // `onCreated` gets null when a repeating task has no copy yet; there is then no task to open,
  // and the view stays where it is.
  return (
    <NewTask
      goals={Array.isArray(goals) ? goals : []}
      defaults={taskDraftFromMessage(message.content)}
      onCreated={(taskId) => taskId !== null && openTask(taskId)}
    />
  );
}

/**
 * Has two stages, told apart by `deliverable`: the form while it is undefined, the confirmation
 * once the server has answered with the saved record.
 */
function SaveMessageDeliverableDialog({ message }: { message: Message }) {
  const t = useT();
  const client = useApiClient();
  // The suggestion is worked out on the first render only, so a later render does not overwrite
  // what was typed.
  const [title, setTitle] = useState(() => suggestedTaskTitle(message.content));
  const [deliverable, setDeliverable] = useState<DeliverableView>();
  // Stands after the hooks, because React needs the same hooks in the same order on every render,
  // before and after saving.
  if (deliverable) return <SavedMessage deliverable={deliverable} />;

  // Hands the form the refusal, if there is one. `setDeliverable` runs only after the request has
  // succeeded, so a refused save leaves the form and its typed title in place for another attempt.
  const save = () =>
    refusalOf(async () => {
      setDeliverable(
        await createDeliverable(client, {
          kind: 'MESSAGE',
          messageId: message.id,
          title: title.trim(),
        }),
      );
    });

  return (
    <DialogForm
      title={t('work.messageWorkDialogs.saveAsDeliverable')}
      cancelLabel={t('work.goalsView.cancel')}
      actionLabel={t('work.messageWorkDialogs.save')}
      busyLabel={t('work.messageWorkDialogs.saving')}
      hasCloseButton
      isIncomplete={!title.trim()}
      onAction={save}
      onDone={() => {}}
    >
      <TitleField
        label={t('work.messageWorkDialogs.title')}
        placeholder={t('work.messageWorkDialogs.weeklyReport')}
        description={t('work.messageWorkDialogs.filedWhereTheMessageS')}
        value={title}
        onChange={setTitle}
      />
    </DialogForm>
  );
}

/**
 * Names the place where the deliverable was filed. The server's answer decides it: with a `task`
 * the text names that task, with none it speaks of the deliverables in general.
 */
function SavedMessage({ deliverable }: { deliverable: DeliverableView }) {
  const t = useT();
  const close = useCloseDialog();
  const { openDeliverable } = useRoomNavigation();
  const { title, task } = deliverable;
  return (
    <Modal.Dialog>
      <Modal.CloseTrigger aria-label={t('skills.skillReviewBody.close')} />
      <Modal.Header>
        <Modal.Heading>{t('work.messageWorkDialogs.saveAsDeliverable')}</Modal.Heading>
      </Modal.Header>
      <Modal.Body>
        <p role="status" className="flex items-start gap-2 text-foreground">
          <CircleCheck aria-hidden className="mt-0.5 size-5 shrink-0 text-success" />
          {task
            ? t('work.saved.underTask', { title, task: task.title })
            : t('work.saved.toDeliverables', { title })}
        </p>
      </Modal.Body>
      <Modal.Footer className="mt-5">
        <Button
          variant="tertiary"
          onPress={() => {
            // `deliverable` is held by this handler, so it can still be passed on after the dialog
            // has been told to close.
            close();
            openDeliverable(deliverable, true);
          }}
        >
          {t('work.messageWorkDialogs.openInDeliverables')}
        </Button>
        <Button autoFocus onPress={close}>
          {t('work.messageWorkDialogs.done')}
        </Button>
      </Modal.Footer>
    </Modal.Dialog>
  );
}
