import { Component, type ReactNode } from 'react';
import { useT } from '../text/translation';
import { LoadFailure } from './LoadFailure';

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
  return <LoadFailure text={t('api.apiError.somethingWentWrongTryAgain')} onRetry={onRetry} />;
}
