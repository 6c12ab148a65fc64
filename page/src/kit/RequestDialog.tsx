import { Modal } from '@heroui/react';
import { createContext, useContext, useEffect, useRef, useState, type ReactNode } from 'react';
import { FreshQuestion, useIsFresh } from './FreshQuestion';
import { HoldersContext, useHolders } from './heldDialog';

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

  // The same request may be made twice, so openings are told apart by their count.
  const open = useRef<number>(null);
  useEffect(() => {
    open.current = opening.asked === null ? null : opening.count;
  }, [opening]);
  const close = () => {
    if (open.current === opening.count) onClose();
  };

  const isFresh = useIsFresh(opening.count);
  const { holders, isHeld, inside } = useHolders();
  return (
    <Modal.Backdrop
      isOpen={request !== null}
      variant="blur"
      // The second click of two may meet a dialog that fades above this one.
      shouldCloseOnInteractOutside={(target) => !target.closest('[data-exiting]') && !isHeld()}
      onOpenChange={(isOpen) => {
        if (!isOpen && !(isGrave && isFresh)) onClose();
      }}
    >
      <Modal.Container size={size} placement="center" scroll="inside">
        {opening.shown !== null && (
          <CloseContext key={opening.count} value={close}>
            <HoldersContext value={holders}>
              <div className="contents" {...inside}>
                {isGrave ? (
                  <FreshQuestion>{children(opening.shown)}</FreshQuestion>
                ) : (
                  children(opening.shown)
                )}
              </div>
            </HoldersContext>
          </CloseContext>
        )}
      </Modal.Container>
    </Modal.Backdrop>
  );
}
