/*
 * Gives a block's copy control the size and feedback it shares with the others, and holds no
 * state: the caller sets isCopied, and COPIED_MS is the time it can hand to its own timer.
 */
import { Check } from 'lucide-react';
import type { ReactNode } from 'react';
import { IconButton } from '../../kit/IconButton';
import { useT } from '../../text/translation';

/** How long it says that it has copied. */
export const COPIED_MS = 1500;

interface CopyButtonProps {
  label: string;
  isCopied: boolean;
  onPress(): void;
  children: ReactNode;
}

/**
 * While isCopied is true, both the label and the icon change, so the news does not rest on the
 * icon alone.
 */
export function CopyButton({ label, isCopied, onPress, children }: CopyButtonProps) {
  const t = useT();
  return (
    <IconButton
      label={isCopied ? t('visuals.copied') : label}
      className="size-7 min-w-7 text-muted"
      onPress={onPress}
    >
      {isCopied ? <Check className="text-success" /> : children}
    </IconButton>
  );
}
