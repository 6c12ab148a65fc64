import type { VoiceNoteResponse } from '@tovrane/shared/rest';
import type { ApiClient } from '../../api/ApiClient';
import { createVoiceNote } from '../../api/voice';
import type { Conversation } from '../../chat/conversationState';
import { createStore, type Store } from '../../store/store';
import { translate } from '../../text/translation';
import { voiceCaptureErrorText } from '../recording/voiceCaptureErrorText';
import type { RecordedClip } from '../recording/VoiceRecorder';

/** A voice message of the person that the conversation doesn't hold yet. */
export interface OutgoingVoiceNote {
  id: string;
  botId: string;
  clip: RecordedClip;
  status: 'sending' | 'failed';
  error: string | null;
  /** Known once the recording is stored, before the message itself has gone out. */
  attachmentId: string | null;
}

export type PostVoiceNote = Conversation['postVoiceNote'];

export interface VoiceNotes {
  /** In the order in which they were recorded. */
  notes: Store<readonly OutgoingVoiceNote[]>;
  /** Never fails itself: a failure stays with the note, to be tried again. */
  send(botId: string, clip: RecordedClip, post: PostVoiceNote): Promise<void>;
  /** Leaves it to the person whether it goes out. */
  keep(botId: string, clip: RecordedClip): void;
  retry(note: OutgoingVoiceNote, post: PostVoiceNote): void;
  discard(id: string): void;
  /** Gives up what is on its way. */
  close(): void;
}

/** Sends voice messages: the recording is stored and written down first, then posted. */
export function createVoiceNotes(client: ApiClient): VoiceNotes {
  const notes = createStore<readonly OutgoingVoiceNote[]>([]);
  /** Kept until the message is out, so that another try doesn't store the recording twice. */
  const uploads = new Map<string, VoiceNoteResponse>();
  const attempts = new Map<string, AbortController>();

  const change = (id: string, changes: Partial<OutgoingVoiceNote>) =>
    notes.set(notes.get().map((note) => (note.id === id ? { ...note, ...changes } : note)));

  function remove(id: string) {
    uploads.delete(id);
    notes.set(notes.get().filter((note) => note.id !== id));
  }

  async function attempt({ id, clip }: OutgoingVoiceNote, post: PostVoiceNote) {
    if (attempts.has(id)) return;
    const running = new AbortController();
    attempts.set(id, running);
    change(id, { status: 'sending', error: null });
    try {
      const upload = uploads.get(id) ?? (await createVoiceNote(client, clip.blob, running.signal));
      if (running.signal.aborted) return;
      uploads.set(id, upload);
      const { storageKey: _, ...attachment } = upload.attachment;
      change(id, { attachmentId: attachment.id });
      if (!(await post(upload.transcript, attachment)))
        throw new Error('The message did not go out.');
      remove(id);
    } catch (error) {
      if (!running.signal.aborted)
        change(id, { status: 'failed', error: voiceCaptureErrorText(error) });
    } finally {
      attempts.delete(id);
    }
  }

  function add(botId: string, clip: RecordedClip): OutgoingVoiceNote {
    const note: OutgoingVoiceNote = {
      id: crypto.randomUUID(),
      botId,
      clip,
      status: 'failed',
      error: translate('composer.voice.sendFailed'),
      attachmentId: null,
    };
    notes.set([...notes.get(), note]);
    return note;
  }

  return {
    notes,
    send: (botId, clip, post) => attempt(add(botId, clip), post),
    keep: (botId, clip) => void add(botId, clip),
    retry: (note, post) => void attempt(note, post),
    discard(id) {
      if (!attempts.has(id)) remove(id);
    },
    close() {
      for (const running of attempts.values()) running.abort();
    },
  };
}
