import { X } from 'lucide-react';
import { FailureBanner } from '../kit/FailureBanner';
import { IconButton } from '../kit/IconButton';
import { RetryButton } from '../kit/RetryButton';

interface DismissibleFailureProps {
  text: string;
  onRetry?(): void;
  dismissLabel: string;
  onDismiss(): void;
}

/** What went wrong, until the person has read it. */
export const DismissibleFailure = ({
  text,
  onRetry,
  dismissLabel,
  onDismiss,
}: DismissibleFailureProps) => (
  <FailureBanner
    action={
      <div className="flex items-center">
        {onRetry && <RetryButton onRetry={onRetry} />}
        <IconButton label={dismissLabel} placement="top" onPress={onDismiss}>
          <X aria-hidden />
        </IconButton>
      </div>
    }
  >
    <bdi>{text}</bdi>
  </FailureBanner>
);
