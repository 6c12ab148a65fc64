import { Modal } from '@heroui/react';
import { createContext, useContext, useEffect, useRef, useState, type ReactNode } from 'react';

interface RequestDialogProps<Request> {
  /** The dialog is open while there is one; each is an opening of its own. */
  request: Request | null;
  onClose(): void;
  size?: 'sm' | 'md' | 'lg';
  /** Drawn anew for each request, so that nothing typed or failed before shows again. */
  children(request: Request): ReactNode;
}

const CloseContext = createContext<() => void>(() => {});

/** Closes the dialog around the caller, unless another request has taken its place meanwhile. */
export const useCloseDialog = () => useContext(CloseContext);

export function RequestDialog<Request>({
  request,
  onClose,
  size = 'sm',
  children,
}: RequestDialogProps<Request>) {
  // What was asked last stays drawn while the dialog fades out.
  const [shown, setShown] = useState({ request, opening: 0 });
  if (request !== null && request !== shown.request) {
    setShown({ request, opening: shown.opening + 1 });
  }

  const open = useRef<Request>(null);
  useEffect(() => {
    open.current = request;
  }, [request]);
  const close = () => {
    if (open.current === shown.request) onClose();
  };

  return (
    <Modal.Backdrop isOpen={request !== null} onOpenChange={(isOpen) => !isOpen && onClose()}>
      <Modal.Container size={size} placement="center" scroll="inside">
        {shown.request !== null && (
          <CloseContext key={shown.opening} value={close}>
            {children(shown.request)}
          </CloseContext>
        )}
      </Modal.Container>
    </Modal.Backdrop>
  );
}
