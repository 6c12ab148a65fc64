import { preferredMicrophoneId } from '../../preferences/microphone';
import { createStore, type Store } from '../../store/store';
import type { RecorderDeps } from './recorderDeps';
import { isRefusedForGood, voiceCaptureErrorText } from './voiceCaptureErrorText';
import { VoiceRecorder, type RecordedClip } from './VoiceRecorder';

type VoicePurpose = 'dictation' | 'message';

const DICTATION_MAX_MS = 120_000;
const VOICE_NOTE_MAX_MS = 300_000;

const CLOCK_MS = 250;

interface VoiceCaptureState {
  purpose: VoicePurpose | null;
  /** `recording` from the press on, also while the microphone is still being opened. */
  stage: 'idle' | 'recording' | 'working';
  elapsedMs: number;
  /** Stays until it is dismissed or something else is recorded. */
  error: string | null;
  /** What was dictated is still here, and may be written down after all. */
  canRetry: boolean;
}

/** What becomes of a recording. */
interface VoiceDelivery {
  transcribe(recording: Blob): Promise<string>;
  sendVoiceNote(clip: RecordedClip): void;
  /** For a message that the person had not finished: they decide about it later. */
  setAside(clip: RecordedClip): void;
}

export interface VoiceCapture {
  state: Store<VoiceCaptureState>;
  /** Says what becomes of the next recording that is finished. */
  deliverTo(delivery: VoiceDelivery): void;
  /** Takes what was dictated, if it is still wanted once it is written down. */
  dictateTo(write: (text: string) => void): void;
  start(purpose: VoicePurpose): void;
  finish(): void;
  /** Nothing is written down or sent. */
  cancel(): void;
  /** For who looks elsewhere: a dictation is written down, and a message is theirs to send later. */
  putAside(): void;
  /** For who turns to another bot: a message that they have finished still goes out. */
  leave(): void;
  /** Has the dictation that failed written down. */
  retry(): void;
  dismissError(): void;
}

const IDLE: VoiceCaptureState = {
  purpose: null,
  stage: 'idle',
  elapsedMs: 0,
  error: null,
  canRetry: false,
};

/** Records what is dictated or sent as a voice message, one recording at a time. */
export function createVoiceCapture(
  microphone: () => Promise<string | undefined> = () => preferredMicrophoneId(),
  recorderDeps?: RecorderDeps,
): VoiceCapture {
  const state = createStore(IDLE);
  /** Whatever comes late compares its own recorder with this one, and is dropped. */
  let current: VoiceRecorder | null = null;
  let delivery: VoiceDelivery | null = null;
  let write: ((text: string) => void) | null = null;
  /** Another try to write down the dictation that failed. */
  let tryAgain: (() => Promise<void>) | null = null;
  let clock: ReturnType<typeof setInterval> | undefined;

  const change = (changes: Partial<VoiceCaptureState>) => state.set({ ...state.get(), ...changes });

  function reset(error: string | null, again: typeof tryAgain = null) {
    clearInterval(clock);
    current = null;
    tryAgain = again;
    state.set({ ...IDLE, error, canRetry: again !== null });
  }

  async function start(purpose: VoicePurpose) {
    if (current) return;
    const finishOwn = () => void (current === recorder && finish());
    const recorder = new VoiceRecorder(
      {
        maxDurationMs: purpose === 'dictation' ? DICTATION_MAX_MS : VOICE_NOTE_MAX_MS,
        microphone,
        onLimit: finishOwn,
        // Half a message isn't what the person wants to say: they decide about it.
        onBreak: () => void (current === recorder && putAside()),
      },
      recorderDeps,
    );
    current = recorder;
    tryAgain = null;
    state.set({ ...IDLE, purpose, stage: 'recording' });
    clock = setInterval(() => change({ elapsedMs: recorder.elapsedMs }), CLOCK_MS);
    try {
      await recorder.start();
    } catch (error) {
      if (current === recorder) reset(voiceCaptureErrorText(error));
    }
  }

  async function finish() {
    const recorder = current;
    const { purpose, stage } = state.get();
    if (!recorder || !purpose || stage !== 'recording') return;
    clearInterval(clock);
    change({ stage: 'working' });
    // By the time the recorder has stopped, another bot may be open.
    const ownDelivery = delivery;
    const clip = await recorder.stop();
    if (clip && purpose === 'message') ownDelivery?.sendVoiceNote(clip);
    else if (clip && ownDelivery) return writeDown(recorder, clip, ownDelivery);
    if (current === recorder) reset(null);
  }

  async function writeDown(
    recorder: VoiceRecorder,
    clip: RecordedClip,
    ownDelivery: VoiceDelivery,
  ) {
    const isWanted = () => current === recorder;
    if (!isWanted()) return;
    try {
      const text = await ownDelivery.transcribe(clip.blob);
      if (!isWanted()) return;
      if (text) write?.(text);
      reset(null);
    } catch (error) {
      if (!isWanted()) return;
      reset(
        voiceCaptureErrorText(error),
        isRefusedForGood(error)
          ? null
          : () => {
              current = recorder;
              state.set({ ...IDLE, purpose: 'dictation', stage: 'working' });
              return writeDown(recorder, clip, ownDelivery);
            },
      );
    }
  }

  function putAside() {
    const { purpose, stage } = state.get();
    if (!current || stage !== 'recording') return;
    if (purpose === 'dictation') return void finish();
    if (delivery) void keepUnfinished(current, delivery);
    reset(null);
  }

  async function keepUnfinished(recorder: VoiceRecorder, ownDelivery: VoiceDelivery) {
    const clip = await recorder.stop();
    if (clip) ownDelivery.setAside(clip);
  }

  return {
    state,
    deliverTo(latest) {
      delivery = latest;
    },
    dictateTo(latest) {
      write = latest;
    },
    start: (purpose) => void start(purpose),
    finish: () => void finish(),
    cancel() {
      current?.cancel();
      if (current) reset(null);
    },
    putAside,
    leave() {
      if (state.get().purpose === 'dictation') current?.cancel();
      else putAside();
      reset(null);
    },
    retry: () => void (current ?? tryAgain?.()),
    dismissError: () => reset(null),
  };
}
