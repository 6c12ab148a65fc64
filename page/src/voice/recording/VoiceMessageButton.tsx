import { ArrowUp, AudioLines } from 'lucide-react';
import { Spinner } from '../../kit/Spinner';
import { useStore } from '../../store/store';
import { useT } from '../../text/translation';
import type { VoiceButtonProps } from './DictationButton';
import { VoiceButton } from './VoiceButton';

/** Records a voice message; while one is recorded, it sends it. */
export function VoiceMessageButton({ capture, isConfigured }: VoiceButtonProps) {
  const t = useT();
  const { purpose, stage } = useStore(capture.state);
  if (purpose === 'message') {
    const isSending = stage === 'working';
    return (
      <VoiceButton
        label={t(isSending ? 'composer.voice.sending' : 'composer.voice.send')}
        tooltip={t('composer.voice.send')}
        variant="primary"
        isDisabled={isSending}
        onPress={capture.finish}
      >
        {isSending ? <Spinner color="current" /> : <ArrowUp aria-hidden />}
      </VoiceButton>
    );
  }
  return (
    <VoiceButton
      label={t('composer.voice.record')}
      tooltip={t(isConfigured ? 'composer.voice.recordHint' : 'composer.voice.notConfigured')}
      variant="secondary"
      isDisabled={!isConfigured || stage !== 'idle'}
      onPress={() => capture.start('message')}
    >
      <AudioLines aria-hidden />
    </VoiceButton>
  );
}
