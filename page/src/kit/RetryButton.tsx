import { Button } from '@heroui/react';
import type { ComponentProps, ReactNode } from 'react';
import { useT } from '../text/translation';
import { Spinner } from './Spinner';
import { usePressed } from './usePressed';

interface RetryButtonProps extends Omit<ComponentProps<typeof Button>, 'onPress' | 'children'> {
  /** The button is pending until that has come to an end. */
  onRetry(): unknown;
  /** In place of “Try again”. */
  children?: ReactNode;
}

export function RetryButton({
  onRetry,
  isDisabled = false,
  children,
  ...button
}: RetryButtonProps) {
  const t = useT();
  const { isBusy, press } = usePressed();
  return (
    <Button
      size="sm"
      variant="ghost"
      {...button}
      isPending={isBusy}
      isDisabled={isDisabled && !isBusy}
      onPress={() => void press('retry', async () => onRetry())}
    >
      {isBusy && <Spinner color="current" />}
      {children ?? t('transcript.tryAgain')}
    </Button>
  );
}
