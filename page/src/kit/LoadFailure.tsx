import { Button } from '@heroui/react';
import type { ComponentProps } from 'react';
import { useT } from '../text/translation';
import { FailureLine } from './FailureLine';

interface LoadFailureProps extends Omit<ComponentProps<typeof Button>, 'onPress' | 'children'> {
  text: string;
  onRetry(): void;
}

/** Stands where everything is missing, because it could not be fetched or drawn. */
export function LoadFailure({ text, onRetry, ...button }: LoadFailureProps) {
  const t = useT();
  return (
    <div className="m-auto grid max-w-90 justify-items-center gap-4 p-6 *:mt-0">
      <FailureLine text={text} />
      <Button {...button} size="sm" variant="secondary" onPress={onRetry}>
        {t('transcript.tryAgain')}
      </Button>
    </div>
  );
}
