import { Modal } from '@heroui/react';
import {
  createContext,
  useContext,
  useEffect,
  useLayoutEffect,
  useReducer,
  useRef,
  useState,
  type ReactNode,
} from 'react';
import { FreshQuestion, useIsFresh } from './FreshQuestion';

interface RequestDialogProps<Request> {
  /** The dialog is open while there is one. */
  request: Request | null;
  onClose(): void;
  size?: 'sm' | 'md' | 'lg';
  /** What is answered here can't be taken back: no press counts before it could be read. */
  isGrave?: boolean;
  /** Drawn anew for each opening, so that nothing typed or failed before shows again. */
  children(request: Request): ReactNode;
}

const CloseContext = createContext<() => void>(() => {});

/** Closes the dialog around the caller, unless it was closed or opened anew meanwhile. */
export const useCloseDialog = () => useContext(CloseContext);

const HoldContext = createContext<(change: 1 | -1) => void>(() => {});

/** While the caller is shown, neither Escape nor a click beside its dialog throws away what was entered there. */
export function useHeldDialog(isHeld = true): void {
  const hold = useContext(HoldContext);
  // Before the next key: it may be Escape.
  useLayoutEffect(() => {
    if (!isHeld) return undefined;
    hold(1);
    return () => hold(-1);
  }, [hold, isHeld]);
}

export function RequestDialog<Request>({
  request,
  onClose,
  size = 'sm',
  isGrave = false,
  children,
}: RequestDialogProps<Request>) {
  // What was asked last stays drawn while the dialog fades out.
  const [opening, setOpening] = useState({ asked: request, shown: request, count: 0 });
  if (request !== opening.asked) {
    setOpening(
      request === null
        ? { ...opening, asked: null }
        : { asked: request, shown: request, count: opening.count + 1 },
    );
  }

  const [holders, countHolder] = useReducer((count: number, change: 1 | -1) => count + change, 0);
  // The same request may be made twice, so openings are told apart by their count.
  const open = useRef<number>(null);
  useEffect(() => {
    open.current = opening.asked === null ? null : opening.count;
  }, [opening]);
  const close = () => {
    if (open.current === opening.count) onClose();
  };

  const isFresh = useIsFresh(opening.count);
  return (
    <Modal.Backdrop
      isOpen={request !== null}
      variant="blur"
      isDismissable={holders === 0}
      isKeyboardDismissDisabled={holders > 0}
      // The second click of two may meet a dialog that fades above this one.
      shouldCloseOnInteractOutside={(target) => !target.closest('[data-exiting]')}
      onOpenChange={(isOpen) => {
        if (!isOpen && !(isGrave && isFresh)) onClose();
      }}
    >
      <Modal.Container size={size} placement="center" scroll="inside">
        {opening.shown !== null && (
          <CloseContext key={opening.count} value={close}>
            <HoldContext value={countHolder}>
              {isGrave ? (
                <FreshQuestion>{children(opening.shown)}</FreshQuestion>
              ) : (
                children(opening.shown)
              )}
            </HoldContext>
          </CloseContext>
        )}
      </Modal.Container>
    </Modal.Backdrop>
  );
}
