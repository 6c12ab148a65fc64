import { ArrowUp, AudioLines } from 'lucide-react';
import { FreshQuestion } from '../../kit/FreshQuestion';
import { Spinner } from '../../kit/Spinner';
import { useStorePart } from '../../store/store';
import { useT } from '../../text/translation';
import type { VoiceButtonProps } from './DictationButton';
import { VoiceButton } from './VoiceButton';

/** Records a voice message; while one is recorded, it sends it. A double click does only one of the two. */
export function VoiceMessageButton(button: VoiceButtonProps) {
  const isRecording = useStorePart(button.capture.state, ({ purpose }) => purpose === 'message');
  return (
    <FreshQuestion question={isRecording}>
      {isRecording ? <SendButton {...button} /> : <RecordButton {...button} />}
    </FreshQuestion>
  );
}

function SendButton({ capture }: VoiceButtonProps) {
  const t = useT();
  const isSending = useStorePart(capture.state, ({ stage }) => stage === 'working');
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

function RecordButton({ capture, isConfigured }: VoiceButtonProps) {
  const t = useT();
  const isIdle = useStorePart(capture.state, ({ stage }) => stage === 'idle');
  return (
    <VoiceButton
      label={t('composer.voice.record')}
      tooltip={t(isConfigured ? 'composer.voice.recordHint' : 'composer.voice.notConfigured')}
      variant="secondary"
      isDisabled={!isConfigured || !isIdle}
      onPress={() => capture.start('message')}
    >
      <AudioLines aria-hidden />
    </VoiceButton>
  );
}
