import { Modal } from '@heroui/react';
import { Component, type ReactNode } from 'react';
import { useT } from '../text/translation';
import { LoadFailure } from './LoadFailure';

interface FaultBoundaryProps {
  /** Of a dialog, and nothing while it is closed. Its fault is told in another dialog. */
  onClose?: (() => void) | false | null;
  children: ReactNode;
}

/** Keeps a fault to the view that it happened in: without this, it would empty the window. */
export class FaultBoundary extends Component<FaultBoundaryProps, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  #recover = () => this.setState({ hasFailed: false });

  override render() {
    const { onClose, children } = this.props;
    if (!this.state.hasFailed) return children;
    if (onClose === undefined) return <Fault onRetry={this.#recover} />;
    return onClose && <FaultDialog onRetry={this.#recover} onClose={onClose} />;
  }
}

function Fault({ onRetry }: { onRetry(): void }) {
  const t = useT();
  return <LoadFailure text={t('api.apiError.somethingWentWrongTryAgain')} onRetry={onRetry} />;
}

function FaultDialog({ onRetry, onClose }: { onRetry(): void; onClose(): void }) {
  const t = useT();
  function close(): void {
    onClose();
    // The next opening finds no fault that is over.
    onRetry();
  }
  return (
    <Modal.Backdrop isOpen variant="blur" onOpenChange={close}>
      <Modal.Container size="sm" placement="center">
        <Modal.Dialog aria-label={t('api.apiError.somethingWentWrongTryAgain')}>
          <Modal.CloseTrigger aria-label={t('skills.skillReviewBody.close')} />
          <Fault onRetry={onRetry} />
        </Modal.Dialog>
      </Modal.Container>
    </Modal.Backdrop>
  );
}
