import { X } from 'lucide-react';
import { FailureBanner } from '../kit/FailureBanner';
import { IconButton } from '../kit/IconButton';

interface DismissibleFailureProps {
  text: string;
  dismissLabel: string;
  onDismiss(): void;
}

/** What went wrong when there is nothing to try again but to begin anew. */
export const DismissibleFailure = ({ text, dismissLabel, onDismiss }: DismissibleFailureProps) => (
  <FailureBanner
    action={
      <IconButton label={dismissLabel} placement="top" onPress={onDismiss}>
        <X aria-hidden />
      </IconButton>
    }
  >
    <bdi>{text}</bdi>
  </FailureBanner>
);
