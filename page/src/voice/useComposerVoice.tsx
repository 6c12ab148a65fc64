import { useEffect } from 'react';
import { useApiClient } from '../api/ApiClientContext';
import { transcribeVoice } from '../api/voice';
import { useConversation } from '../chat/ConversationContext';
import type { ComposerVoice } from '../composer/model/composerVoice';
import { useSeen } from '../kit/Kept';
import { useStorePart } from '../store/store';
import { DictationButton } from './recording/DictationButton';
import { RecordingStrip } from './recording/RecordingStrip';
import { VoiceErrorStrip } from './recording/VoiceErrorStrip';
import { VoiceMessageButton } from './recording/VoiceMessageButton';
import { useVoice } from './VoiceProvider';

/** Speaking instead of typing, for the composer of one conversation. */
export function useComposerVoice(botId: string): ComposerVoice {
  const client = useApiClient();
  const { takePlace } = useConversation();
  const { capture, notes, isConfigured } = useVoice();
  useEffect(() =>
    capture.deliverTo({
      transcribe: async (recording) => (await transcribeVoice(client, recording)).text,
      sendVoiceNote: (clip) => notes.send(botId, clip, takePlace),
      setAside: (clip) => notes.setAside(botId, clip, takePlace),
    }),
  );

  // Nothing on the screen would say that the microphone is open.
  useSeen({ left: capture.putAside });

  const isMessage = useStorePart(capture.state, ({ purpose }) => purpose === 'message');
  return {
    dictateTo: capture.dictateTo,
    dictation: <DictationButton capture={capture} isConfigured={isConfigured} />,
    message: <VoiceMessageButton capture={capture} isConfigured={isConfigured} />,
    recording: isMessage && <RecordingStrip capture={capture} />,
    failure: <VoiceErrorStrip capture={capture} />,
  };
}
