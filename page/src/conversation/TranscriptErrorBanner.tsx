import { Button } from '@heroui/react';
import { CircleAlert } from 'lucide-react';
import type { ChatFailure } from '../chat/conversationState';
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
    <div
      role="alert"
      data-transcript-error
      className="mb-2 flex items-start gap-2.5 rounded-xl bg-danger-soft px-3.5 py-2.5 text-sm text-danger-soft-foreground"
    >
      <CircleAlert aria-hidden className="mt-0.5 size-4 shrink-0" />
      <div data-selectable className="max-h-32 min-w-0 flex-1 overflow-y-auto wrap-break-word">
        <p>{message}</p>
        {explanation && (
          <p data-provider-explanation className="mt-0.5 opacity-85">
            {t('transcript.providerSays', explanation)}
          </p>
        )}
      </div>
      {onRetry && (
        <Button
          size="sm"
          variant="ghost"
          data-transcript-retry
          isDisabled={isRetrying}
          onPress={onRetry}
          className="-my-1 -me-2 shrink-0 text-danger-soft-foreground"
        >
          {t('transcript.tryAgain')}
        </Button>
      )}
    </div>
  );
}
