import { CircleAlert, X } from 'lucide-react';
import { IconButton } from '../kit/IconButton';

interface DismissibleFailureProps {
  text: string;
  dismissLabel: string;
  onDismiss(): void;
}

/** What went wrong when there is nothing to try again but to begin anew. */
export const DismissibleFailure = ({ text, dismissLabel, onDismiss }: DismissibleFailureProps) => (
  <div
    role="alert"
    className="flex items-center gap-2.5 rounded-xl bg-danger-soft py-1.5 ps-3.5 pe-1.5 text-sm text-danger-soft-foreground"
  >
    <CircleAlert aria-hidden className="size-4 shrink-0" />
    <p className="min-w-0 flex-1 wrap-break-word">{text}</p>
    <IconButton
      label={dismissLabel}
      placement="top"
      className="text-danger-soft-foreground"
      onPress={onDismiss}
    >
      <X aria-hidden />
    </IconButton>
  </div>
);
