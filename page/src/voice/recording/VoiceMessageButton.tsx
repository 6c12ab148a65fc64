import { ArrowUp, AudioLines } from 'lucide-react';
import { FreshQuestion } from '../../kit/FreshQuestion';
import { Spinner } from '../../kit/Spinner';
import { useStorePart } from '../../store/store';
import { useT } from '../../text/translation';
import type { VoiceButtonProps } from './DictationButton';
import { VoiceButton } from './VoiceButton';

/**
 * Records a voice message; while one is recorded, it sends it. It's one button, so that it keeps the
 * focus, but a double click does only one of the two.
 */
export function VoiceMessageButton({ capture, isConfigured }: VoiceButtonProps) {
  const t = useT();
  const isMessage = useStorePart(capture.state, ({ purpose }) => purpose === 'message');
  const stage = useStorePart(capture.state, (state) => state.stage);
  const isSending = isMessage && stage === 'working';
  const look = isMessage
    ? ({
        label: t(isSending ? 'composer.voice.sending' : 'composer.voice.send'),
        tooltip: t('composer.voice.send'),
        variant: 'primary',
        isDisabled: isSending,
        onPress: capture.finish,
        children: isSending ? <Spinner color="current" /> : <ArrowUp aria-hidden />,
      } as const)
    : ({
        label: t('composer.voice.record'),
        tooltip: t(isConfigured ? 'composer.voice.recordHint' : 'composer.voice.notConfigured'),
        variant: 'secondary',
        isDisabled: !isConfigured || stage !== 'idle',
        onPress: () => capture.start('message'),
        children: <AudioLines aria-hidden />,
      } as const);
  return (
    <FreshQuestion question={isMessage} isOldAtFirst>
      <VoiceButton {...look} />
    </FreshQuestion>
  );
}
