/*
 * Lists the recordings to one bot that the voice context still holds, each with a player and the
 * state of its sending. A row plays from the clip in memory, so it can be heard before anything
 * has been uploaded. Its buttons hand the note back to `notes`, whose store decides whether the
 * row stays.
 */
import { Button } from '@heroui/react';
import { Spinner } from '../../kit/Spinner';
import { useStore } from '../../store/store';
import { useT } from '../../text/translation';
import { useVoice } from '../VoiceProvider';
import type { OutgoingVoiceNote } from './createVoiceNotes';
import { VoiceNotePlayer } from './VoiceNotePlayer';

/** The voice messages to a bot that are only recordings yet. */
export function PendingVoiceNotes({ botId }: { botId: string }) {
  const { notes } = useVoice();
  // The store may hold notes to other bots too. Their order is kept, and a bot without any gets an
  // empty list, which renders nothing.
  return useStore(notes.notes)
    .filter((note) => note.botId === botId)
    .map((note) => (
      <PendingVoiceNote
        key={note.id}
        note={note}
        onRetry={() => notes.retry(note)}
        onDiscard={() => notes.discard(note)}
      />
    ));
}

interface PendingVoiceNoteProps {
  note: OutgoingVoiceNote;
  /**
   * Serves the first sending of an unsent note as well as another try after a failure.
   */
  onRetry(): void;
  onDiscard(): void;
}

function PendingVoiceNote({ note, onRetry, onDiscard }: PendingVoiceNoteProps) {
  const t = useT();
  const { id, clip, status, error } = note;
  // Parts the two cases that offer buttons. An unsent note is a quiet `status` with a send button,
  // named by its visible text; any other note that isn't being sent shows its `error` as an
  // `alert`, with a retry button that has a label of its own. While a note is being sent there are
  // no buttons, so it can be neither discarded nor sent twice from here.
  const isUnsent = status === 'unsent';
  return (
    <div data-pending-voice-note={status} className="mt-3 flex flex-col items-end gap-1.5 text-sm">
      <VoiceNotePlayer
        attachment={{ id, durationMs: clip.durationMs }}
        align="end"
        recording={clip.blob}
      />
      {status === 'sending' ? (
        <p role="status" className="flex items-center gap-2 text-muted">
          <Spinner color="current" className="size-3" />
          {t('attachments.voice.sending')}
        </p>
      ) : (
        <div className="flex flex-wrap items-center justify-end gap-1">
          <p
            role={isUnsent ? 'status' : 'alert'}
            className={`me-1 ${isUnsent ? 'text-muted' : 'text-danger'}`}
          >
            {isUnsent ? t('attachments.voice.notSent') : error}
          </p>
          <Button
            size="sm"
            variant="ghost"
            aria-label={t('attachments.voice.discardLabel')}
            onPress={onDiscard}
          >
            {t('attachments.voice.discard')}
          </Button>
          <Button
            size="sm"
            variant="secondary"
            aria-label={isUnsent ? undefined : t('attachments.voice.retryLabel')}
            onPress={onRetry}
          >
            {t(isUnsent ? 'composer.voice.send' : 'attachments.retry')}
          </Button>
        </div>
      )}
    </div>
  );
}
