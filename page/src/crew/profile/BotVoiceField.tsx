import type { VoiceOption } from '@tovrane/shared/rest';
import { Play, Square } from 'lucide-react';
import { useState } from 'react';
import { listVoices } from '../../api/voice';
import { FailureLine } from '../../kit/FailureLine';
import { IconButton } from '../../kit/IconButton';
import { Spinner } from '../../kit/Spinner';
import { useAnswer } from '../../live/useAnswer';
import { useT } from '../../text/translation';
import { PickerChoice, PickerField } from './PickerField';
import { splitVoiceName } from './splitVoiceName';
import { useVoicePreview } from './useVoicePreview';

interface BotVoiceFieldProps {
  /** Null is the speech provider's default. */
  value: string | null;
  onChange(value: string | null): void;
}

/** How the bot sounds, to be heard before it is chosen. */
export function BotVoiceField({ value, onChange }: BotVoiceFieldProps) {
  const t = useT();
  const answer = useAnswer(listVoices);
  const { current, hasFailed, play, stop } = useVoicePreview(value);
  const [isOpen, setOpen] = useState(false);
  // The default voice is listed twice: only the row that was pressed shows that it plays.
  const [playedRow, setPlayedRow] = useState<string>();

  const isLoading = answer === 'loading';
  const { voices, defaultVoiceId } =
    typeof answer === 'string' ? { voices: [], defaultVoiceId: null } : answer;
  const voiceOf = (voiceId: string | null) => voices.find(({ id }) => id === voiceId);
  const defaultVoice = voiceOf(defaultVoiceId);
  const summary = isLoading
    ? t('bots.botVoiceField.loadingVoices')
    : value === null
      ? t('bots.botVoiceField.defaultVoice')
      : (voiceOf(value)?.name ?? t('bots.botVoiceField.currentVoice'));

  function changeOpen(isOpen: boolean) {
    if (!isOpen) stop();
    setOpen(isOpen);
  }
  function choose(voiceId: string | null) {
    onChange(voiceId);
    changeOpen(false);
  }
  const previewButton = (row: string, name: string, voice: VoiceOption | undefined) => (
    <PreviewButton
      name={name}
      voice={voice}
      playing={current && current.voiceId === voice?.id && playedRow === row ? current : null}
      onPress={(voice) => {
        setPlayedRow(row);
        void play(voice);
      }}
    />
  );

  return (
    <div>
      {answer === 'unavailable' ? (
        <p className="text-sm">
          <span className="mb-1 block font-medium">{t('bots.botVoiceField.voice')}</span>
          <span className="text-muted">{t('bots.botVoiceField.addAnElevenlabsKeyIn')}</span>
        </p>
      ) : (
        <PickerField
          caption={t('bots.botVoiceField.voice')}
          label={t('bots.voice.label', { name: summary })}
          value={splitVoiceName(summary).name}
          isLoading={isLoading}
          dialogLabel={t('bots.botVoiceField.chooseVoice')}
          heading={t('bots.botVoiceField.conversationalVoices')}
          isOpen={isOpen}
          onOpenChange={changeOpen}
        >
          <div className="flex items-center gap-1">
            {previewButton('default', t('bots.voice.default'), defaultVoice)}
            <PickerChoice
              label={t('bots.botVoiceField.chooseDefaultVoice')}
              title={t('bots.botVoiceField.defaultVoice')}
              detail={defaultVoice?.name}
              isChosen={value === null}
              onChoose={() => choose(null)}
            />
          </div>
          {voices.map((voice) => {
            const { name, tags } = splitVoiceName(voice.name);
            return (
              <div key={voice.id} className="flex items-center gap-1">
                {previewButton(voice.id, voice.name, voice)}
                <PickerChoice
                  label={t('bots.voice.choose', { name: voice.name })}
                  title={name}
                  detail={tags}
                  isChosen={value === voice.id}
                  onChoose={() => choose(voice.id)}
                />
              </div>
            );
          })}
          {voices.length === 0 && (
            <p className="px-2 py-1.5 text-sm text-muted">
              {t('bots.botVoiceField.noConversationalVoicesAreAvailable')}
            </p>
          )}
        </PickerField>
      )}
      <p className="mt-1 text-xs text-muted">
        {t('bots.botVoiceField.naturalVoicesForConversationPreview')}
      </p>
      <FailureLine
        text={hasFailed ? t('voice.useVoicePreview.thisPreviewCouldnTPlay') : undefined}
      />
    </div>
  );
}

interface PreviewButtonProps {
  name: string;
  voice: VoiceOption | undefined;
  playing: { isLoading: boolean } | null;
  onPress(voice: VoiceOption): void;
}

function PreviewButton({ name, voice, playing, onPress }: PreviewButtonProps) {
  const t = useT();
  const canPlay = voice?.previewUrl !== undefined;
  return (
    <IconButton
      label={t(playing ? 'bots.voice.stopPreview' : 'bots.voice.preview', { name })}
      tooltip={t(
        !canPlay
          ? 'bots.botVoiceField.previewUnavailable'
          : playing
            ? 'bots.botVoiceField.stopPreview'
            : 'bots.botVoiceField.previewVoice',
      )}
      placement="top"
      variant={playing && !playing.isLoading ? 'primary' : 'ghost'}
      isDisabled={!canPlay}
      className="shrink-0"
      onPress={() => voice && onPress(voice)}
    >
      {playing?.isLoading ? (
        <Spinner color="current" />
      ) : playing ? (
        <Square className="size-3 fill-current" />
      ) : (
        <Play className="size-3.5 fill-current" />
      )}
    </IconButton>
  );
}
