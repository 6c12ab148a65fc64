import { Popover } from '@heroui/react';
import { Captions } from 'lucide-react';
import { IconButton } from '../../kit/IconButton';
import { MarkdownText } from '../../markdown/MarkdownText';
import { useT } from '../../text/translation';

interface VoiceTranscriptProps {
  text: string;
  isUser: boolean;
  onOpenChange(isOpen: boolean): void;
}

/** What is said in a voice note, to read. */
export function VoiceTranscript({ text, isUser, onOpenChange }: VoiceTranscriptProps) {
  const t = useT();
  return (
    <Popover onOpenChange={onOpenChange}>
      <IconButton
        label={t('transcript.voice.show')}
        data-voice-transcript-trigger
        className="size-6 rounded-full text-muted"
      >
        <Captions aria-hidden className="size-3.5" />
      </IconButton>
      <Popover.Content
        placement={isUser ? 'top end' : 'top start'}
        className="w-90 max-w-[calc(100vw-32px)]"
      >
        <Popover.Dialog aria-label={t('transcript.voice.dialog')}>
          <Popover.Heading className="mb-1 text-sm font-semibold">
            {t('transcript.voice.heading')}
          </Popover.Heading>
          <div data-voice-transcript className="max-h-[min(50vh,360px)] overflow-y-auto">
            {isUser ? (
              <p dir="auto" data-selectable className="tovrane-user-prose whitespace-pre-wrap">
                {text}
              </p>
            ) : (
              <MarkdownText source={text} />
            )}
          </div>
        </Popover.Dialog>
      </Popover.Content>
    </Popover>
  );
}
