import { Trash2 } from 'lucide-react';
import { useStore } from '../../store/store';
import { formatMinutesSeconds } from '../../text/formatMinutesSeconds';
import { useT } from '../../text/translation';
import type { VoiceCapture } from './createVoiceCapture';
import { VoiceButton } from './VoiceButton';

/** Stands where the text does while a voice message is recorded and sent. */
export function RecordingStrip({ capture }: { capture: VoiceCapture }) {
  const t = useT();
  const { stage, elapsedMs } = useStore(capture.state);
  const isRecording = stage === 'recording';
  return (
    <div data-recording-strip={stage} className="flex min-w-0 items-center gap-2 text-sm">
      <VoiceButton
        label={t('composer.voice.discard')}
        isDisabled={!isRecording}
        onPress={capture.cancel}
      >
        <Trash2 aria-hidden className="text-muted" />
      </VoiceButton>
      {isRecording && (
        <>
          <span
            aria-hidden
            className="size-2 shrink-0 rounded-full bg-danger motion-safe:animate-pulse"
          />
          <span className="tabular-nums">{formatMinutesSeconds(elapsedMs)}</span>
        </>
      )}
      {/* Without the time, or a screen reader would count the seconds aloud. */}
      <p role="status" className="truncate text-muted">
        {t(isRecording ? 'composer.voice.recording' : 'composer.voice.sendingShort')}
      </p>
    </div>
  );
}
