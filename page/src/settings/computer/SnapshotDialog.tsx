import { Button, Modal } from '@heroui/react';
import { RequestDialog, useCloseDialog } from '../../kit/RequestDialog';
import { useLocale, useT } from '../../text/translation';
import { snapshotDateLabel } from './snapshotTexts';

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
  const close = useCloseDialog();
  const isRestore = question.kind === 'restore';
  return (
    <Modal.Dialog>
      <Modal.Header>
        <Modal.Heading>
          {t(isRestore ? 'settings.computer.restoreTitle' : 'settings.computer.replaceTitle')}
        </Modal.Heading>
      </Modal.Header>
      <Modal.Body>
        {isRestore
          ? t('settings.computer.restoreConsequence', {
              date: snapshotDateLabel(question.takenAt, locale),
            })
          : t('settings.computer.replaceConsequence')}
      </Modal.Body>
      <Modal.Footer>
        <Button variant="tertiary" onPress={close}>
          {t('settings.computer.cancel')}
        </Button>
        <Button
          variant={isRestore ? 'danger-soft' : 'primary'}
          onPress={() => {
            close();
            onConfirm();
          }}
        >
          {t(isRestore ? 'settings.computer.restoreConfirm' : 'settings.computer.replaceConfirm')}
        </Button>
      </Modal.Footer>
    </Modal.Dialog>
  );
}
