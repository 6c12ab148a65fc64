import { Button, Modal, Spinner } from '@heroui/react';
import { useState, type FormEvent, type ReactNode } from 'react';
import { FailureLine } from './FailureLine';
import { useCloseDialog } from './RequestDialog';

interface DialogFormProps {
  title: string;
  cancelLabel: string;
  actionLabel: string;
  isDanger?: boolean;
  isIncomplete?: boolean;
  /** Gives the text of what went wrong, or nothing: then the dialog closes. */
  onAction(): Promise<string | undefined>;
  children: ReactNode;
}

/** The inside of a dialog that does one thing: it stays open, with all that was typed, until that worked. */
export function DialogForm({
  title,
  cancelLabel,
  actionLabel,
  isDanger = false,
  isIncomplete = false,
  onAction,
  children,
  ...marks
}: DialogFormProps) {
  const close = useCloseDialog();
  const [isBusy, setBusy] = useState(false);
  const [failure, setFailure] = useState<string>();

  async function act(event: FormEvent) {
    event.preventDefault();
    if (isBusy || isIncomplete) return;
    setBusy(true);
    setFailure(undefined);
    const answer = await onAction();
    setBusy(false);
    setFailure(answer);
    if (answer === undefined) close();
  }

  return (
    <Modal.Dialog {...marks}>
      <form onSubmit={(event) => void act(event)} className="contents">
        <Modal.Header>
          <Modal.Heading>{title}</Modal.Heading>
        </Modal.Header>
        <Modal.Body>
          {children}
          <FailureLine text={failure} />
        </Modal.Body>
        <Modal.Footer>
          <Button variant="tertiary" onPress={close}>
            {cancelLabel}
          </Button>
          <Button
            type="submit"
            variant={isDanger ? 'danger' : 'primary'}
            isDisabled={isBusy || isIncomplete}
          >
            {isBusy && <Spinner size="sm" color="current" />}
            {actionLabel}
          </Button>
        </Modal.Footer>
      </form>
    </Modal.Dialog>
  );
}
