/*
 * Turns a pending question into a confirmation dialog and reports the answer to the caller. The
 * question's kind picks the title, the action label and the consequence text, and onConfirm gets
 * the same question back so that the caller knows which action to run.
 */
import { DialogForm } from '../../kit/DialogForm';
import { RequestDialog } from '../../kit/RequestDialog';
import { useLocale, useT } from '../../text/translation';
import { snapshotDateLabel } from './snapshotTexts';

/**
 * Only a restore carries takenAt, because its text names the moment that the computer goes back
 * to.
 */
export type SnapshotQuestion = { kind: 'save' } | { kind: 'restore'; takenAt: string };

interface SnapshotDialogProps {
  question: SnapshotQuestion | null;
  onClose(): void;
  onConfirm(question: SnapshotQuestion): void;
}

/** Asks before something is lost: the snapshot that is there, or all that came after it. */
export const SnapshotDialog = ({ question, onClose, onConfirm }: SnapshotDialogProps) => (
  <RequestDialog request={question} isGrave onClose={onClose}>
    {(question) => <Question question={question} onConfirm={() => onConfirm(question)} />}
  </RequestDialog>
);

function Question({ question, onConfirm }: { question: SnapshotQuestion; onConfirm(): void }) {
  const t = useT();
  const locale = useLocale();
  const isRestore = question.kind === 'restore';
  // The action's promise settles without waiting for the request, since onConfirm returns nothing
  // to wait for. A request that fails is therefore told in the pane and not in this dialog.
  return (
    <DialogForm
      title={t(isRestore ? 'settings.computer.restoreTitle' : 'settings.computer.replaceTitle')}
      cancelLabel={t('settings.computer.cancel')}
      actionLabel={t(
        isRestore ? 'settings.computer.restoreConfirm' : 'settings.computer.replaceConfirm',
      )}
      isDanger={isRestore}
      onAction={async () => void onConfirm()}
    >
      {isRestore
        ? t('settings.computer.restoreConsequence', {
            date: snapshotDateLabel(question.takenAt, locale),
          })
        : t('settings.computer.replaceConsequence')}
    </DialogForm>
  );
}
