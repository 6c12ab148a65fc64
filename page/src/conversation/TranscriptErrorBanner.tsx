import { Button } from '@heroui/react';
import type { ChatFailure } from '../chat/conversationState';
import { FailureBanner } from '../kit/FailureBanner';
import { useT } from '../text/translation';

interface TranscriptErrorBannerProps {
  failure: Pick<ChatFailure, 'message' | 'explanation'>;
  /** Absent when trying again would change nothing. */
  onRetry: (() => void) | undefined;
  isRetrying: boolean;
}

/** Why the conversation has stopped, above the field that goes on working. */
export function TranscriptErrorBanner({
  failure: { message, explanation },
  onRetry,
  isRetrying,
}: TranscriptErrorBannerProps) {
  const t = useT();
  return (
    <FailureBanner
      data-transcript-error
      className="mb-2"
      action={
        onRetry && (
          <Button
            size="sm"
            variant="ghost"
            data-transcript-retry
            isDisabled={isRetrying}
            onPress={onRetry}
          >
            {t('transcript.tryAgain')}
          </Button>
        )
      }
    >
      <p>
        <bdi>{message}</bdi>
      </p>
      {explanation && (
        <p data-provider-explanation className="mt-0.5 opacity-85">
          {t('transcript.providerSays', explanation)}
        </p>
      )}
    </FailureBanner>
  );
}
