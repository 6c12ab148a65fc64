/*
 * Shows a small pill that floats over the transcript, with a spinner during loading or the error
 * and a retry button after a failure.
 */
import { Button } from '@heroui/react';
import { Spinner } from '../kit/Spinner';
import { useT } from '../text/translation';

interface OlderHistoryStatusProps {
  isLoading: boolean;
  /**
   * Goes on the screen as it stands, without passing through t.
   */
  error: string | null;
  onRetry(): void;
}

/** Over the top of the messages while earlier ones are fetched, or could not be. */
export function OlderHistoryStatus({ isLoading, error, onRetry }: OlderHistoryStatusProps) {
  const t = useT();
  // Loading goes before the error further down, so an error still set during a retry stays hidden
  // behind the spinner.
  if (!isLoading && !error) return null;
  return (
    <div
      role="status"
      data-history-loading={isLoading}
      className="absolute inset-x-0 top-2 z-10 mx-auto flex w-fit items-center gap-2 rounded-full bg-overlay px-3.5 py-1.5 text-sm text-muted shadow-overlay"
    >
      {isLoading ? (
        <>
          <Spinner />
          {t('transcript.loadingOlder')}
        </>
      ) : (
        <>
          {error}
          <Button size="sm" variant="ghost" onPress={onRetry} className="-me-2 h-6 px-2">
            {t('transcript.retry')}
          </Button>
        </>
      )}
    </div>
  );
}
