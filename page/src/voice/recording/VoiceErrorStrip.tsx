import { useStorePart } from '../../store/store';
import { useT } from '../../text/translation';
import { DismissibleFailure } from '../DismissibleFailure';
import type { VoiceCapture } from './createVoiceCapture';

/** Why a recording came to nothing, until the next one begins. */
export function VoiceErrorStrip({ capture }: { capture: VoiceCapture }) {
  const t = useT();
  const error = useStorePart(capture.state, (state) => state.error);
  const canRetry = useStorePart(capture.state, (state) => state.canRetry);
  return (
    error && (
      <DismissibleFailure
        text={error}
        onRetry={canRetry ? capture.retry : undefined}
        dismissLabel={t('composer.dismiss')}
        onDismiss={capture.dismissError}
      />
    )
  );
}
