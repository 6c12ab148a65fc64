import { Button } from '@heroui/react';
import type { ComponentProps } from 'react';
import { useT } from '../text/translation';
import { FailureLine } from './FailureLine';
import { Spinner } from './Spinner';
import { usePressed } from './usePressed';

interface LoadFailureProps extends Omit<ComponentProps<typeof Button>, 'onPress' | 'children'> {
  text: string;
  /** The button is pending until that has come to an end. */
  onRetry(): unknown;
}

/** Stands where everything is missing, because it could not be fetched or drawn. */
export function LoadFailure({ text, onRetry, ...button }: LoadFailureProps) {
  const t = useT();
  const { isBusy, press } = usePressed();
  return (
    <div className="m-auto grid max-w-90 justify-items-center gap-4 p-6 *:mt-0">
      <FailureLine text={text} />
      <Button
        {...button}
        size="sm"
        variant="secondary"
        isPending={isBusy}
        onPress={() => void press('retry', async () => onRetry())}
      >
        {isBusy && <Spinner color="current" />}
        {t('transcript.tryAgain')}
      </Button>
    </div>
  );
}
