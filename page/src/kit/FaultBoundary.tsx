import { Button } from '@heroui/react';
import { Component, type ReactNode } from 'react';
import { useT } from '../text/translation';

interface FaultBoundaryProps {
  /** Leaves the place empty: for what lies over the room. */
  isSilent?: boolean | undefined;
  children: ReactNode;
}

/** Keeps a fault to the view that it happened in: without this, it would empty the window. */
export class FaultBoundary extends Component<FaultBoundaryProps, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError = () => ({ hasFailed: true });

  override render() {
    if (!this.state.hasFailed) return this.props.children;
    return !this.props.isSilent && <Fault onRetry={() => this.setState({ hasFailed: false })} />;
  }
}

function Fault({ onRetry }: { onRetry(): void }) {
  const t = useT();
  return (
    <div className="m-auto grid justify-items-center gap-4 p-6 text-center text-sm">
      <p role="alert" className="text-muted">
        {t('api.apiError.somethingWentWrongTryAgain')}
      </p>
      <Button size="sm" variant="secondary" onPress={onRetry}>
        {t('transcript.tryAgain')}
      </Button>
    </div>
  );
}
