import { Button, Modal } from '@heroui/react';
import {
  createContext,
  useContext,
  useRef,
  useState,
  type FormEvent,
  type KeyboardEvent,
  type ReactNode,
} from 'react';
import { flushSync } from 'react-dom';
import { TextFieldContext } from 'react-aria-components/TextField';
import { useT } from '../text/translation';
import { FailureLine } from './FailureLine';
import { useHeldDialog } from './heldDialog';
import { useCloseDialog } from './RequestDialog';
import { Spinner } from './Spinner';

interface DialogFormProps {
  title: string;
  /** Read out in place of the title. */
  label?: string;
  /** What the form in the dialog is called, where that isn't the title. */
  formLabel?: string;
  /** Of the dialog. */
  className?: string;
  /** A line under the title. */
  subtitle?: string;
  cancelLabel: string;
  actionLabel: string;
  /** What the action is called while it runs. */
  busyLabel?: string;
  isDanger?: boolean;
  hasCloseButton?: boolean;
  isIncomplete?: boolean;
  /** For a form that is more than its first line: only its button sends it. */
  ignoresEnter?: boolean;
  /** What must be put right first. It is told from the first attempt on, not while somebody begins. */
  problem?: string | null;
  /** Gives the text of what went wrong, or nothing: then the dialog is done. */
  onAction(): Promise<string | undefined>;
  /** Another way to be done, beside the first. */
  otherAction?: { label: string; onAction(): Promise<string | undefined> };
  /** What follows once it is done; without it the dialog closes. */
  onDone?(): void;
  /** Where Cancel leads; without it the dialog closes. */
  onCancel?(): void;
  children: ReactNode;
}

const AttemptedContext = createContext(true);

/** Whether a field may be marked as wrong: in a dialog, not before somebody has tried to send it. */
export const useIsAttempted = () => useContext(AttemptedContext);

/** The inside of a dialog that does one thing: it stays open, with all that was typed, until that worked. */
export function DialogForm({
  title,
  label,
  formLabel,
  subtitle,
  cancelLabel,
  actionLabel,
  busyLabel = actionLabel,
  isDanger = false,
  hasCloseButton = false,
  isIncomplete = false,
  ignoresEnter = false,
  problem = null,
  onAction,
  otherAction,
  onDone,
  onCancel,
  children,
  ...marks
}: DialogFormProps) {
  const t = useT();
  const close = useCloseDialog();
  const [isAttempted, setAttempted] = useState(false);
  const [isBusy, setBusy] = useState(false);
  const [failure, setFailure] = useState<string>();

  const form = useRef<HTMLFormElement>(null);
  useHeldDialog(isBusy);

  async function act(carryOut: () => Promise<string | undefined>) {
    flushSync(() => setAttempted(true));
    if (problem !== null) form.current?.querySelector<HTMLElement>('[aria-invalid=true]')?.focus();
    if (isBusy || isIncomplete || problem !== null) return;
    setBusy(true);
    setFailure(undefined);
    const answer = await carryOut();
    setBusy(false);
    setFailure(answer);
    if (answer === undefined) (onDone ?? close)();
  }

  function onKeyDown(press: KeyboardEvent<HTMLFormElement>) {
    const { key, target, currentTarget } = press;
    // React also tells of what is pressed in a dialog that was opened from within this one.
    if (key !== 'Enter' || !(target instanceof HTMLInputElement) || target.form !== currentTarget) {
      return;
    }
    // The browser would send the form from a switch, too.
    if (ignoresEnter || target.type === 'checkbox' || target.type === 'radio') {
      press.preventDefault();
    }
  }

  return (
    <Modal.Dialog {...marks} aria-label={label}>
      {hasCloseButton && <Modal.CloseTrigger aria-label={t('skills.skillReviewBody.close')} />}
      <form
        ref={form}
        aria-label={formLabel}
        noValidate
        onKeyDown={onKeyDown}
        onSubmit={(event: FormEvent) => {
          event.preventDefault();
          // React also tells the form around a dialog that was opened from within it.
          event.stopPropagation();
          void act(onAction);
        }}
        className="contents"
      >
        <Modal.Header>
          <Modal.Heading>{title}</Modal.Heading>
          {subtitle && <p className="-mt-2 text-sm text-muted">{subtitle}</p>}
        </Modal.Header>
        <Modal.Body>
          {/* What is typed while the answer is awaited would close with the dialog. */}
          <TextFieldContext value={{ isReadOnly: isBusy }}>
            <AttemptedContext value={isAttempted}>{children}</AttemptedContext>
          </TextFieldContext>
        </Modal.Body>
        {/* Below what scrolls: in a tall form nobody would see them otherwise. */}
        <FailureLine text={isAttempted && problem !== null ? problem : undefined} />
        <FailureLine text={failure} />
        <Modal.Footer className="mt-5">
          <Button variant="tertiary" onPress={onCancel ?? close}>
            {cancelLabel}
          </Button>
          {otherAction && (
            <Button
              variant="secondary"
              isDisabled={isBusy || isIncomplete}
              onPress={() => void act(otherAction.onAction)}
            >
              {otherAction.label}
            </Button>
          )}
          <Button
            type="submit"
            variant={isDanger ? 'danger-soft' : 'primary'}
            isPending={isBusy}
            isDisabled={isIncomplete}
          >
            {isBusy && <Spinner color="current" />}
            {isBusy ? busyLabel : actionLabel}
          </Button>
        </Modal.Footer>
      </form>
    </Modal.Dialog>
  );
}
