import { MicVocal, Square } from 'lucide-react';
import { Spinner } from '../../kit/Spinner';
import { useStore } from '../../store/store';
import { formatMinutesSeconds } from '../../text/formatMinutesSeconds';
import { useT } from '../../text/translation';
import type { VoiceCapture } from './createVoiceCapture';
import { VoiceButton } from './VoiceButton';

export interface VoiceButtonProps {
  capture: VoiceCapture;
  /** The orchestrator can write down what is said. */
  isConfigured: boolean;
}

/** Writes down what is said, for the person to look over and send. */
export function DictationButton({ capture, isConfigured }: VoiceButtonProps) {
  const t = useT();
  const { purpose, stage, elapsedMs } = useStore(capture.state);
  if (purpose === 'dictation' && stage === 'recording') {
    const elapsed = formatMinutesSeconds(elapsedMs);
    return (
      <VoiceButton
        label={t('composer.voice.stopDictating')}
        tooltip={t('composer.voice.listening', { elapsed })}
        className="bg-danger-soft text-danger"
        onPress={capture.finish}
      >
        <Square aria-hidden fill="currentColor" className="size-3 motion-safe:animate-pulse" />
      </VoiceButton>
    );
  }
  if (purpose === 'dictation') {
    return (
      <VoiceButton label={t('composer.voice.transcribing')} isDisabled>
        <Spinner color="current" />
      </VoiceButton>
    );
  }
  return (
    <VoiceButton
      label={t(isConfigured ? 'composer.voice.dictate' : 'composer.voice.notConfigured')}
      isDisabled={!isConfigured || stage !== 'idle'}
      onPress={() => capture.start('dictation')}
    >
      {/* In a call, the upright one mutes it. */}
      <MicVocal aria-hidden />
    </VoiceButton>
  );
}
