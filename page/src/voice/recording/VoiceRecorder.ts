import { browserRecorderDeps, type RecorderDeps, type RecorderHandle } from './recorderDeps';
import { RecorderError, recorderErrorCode } from './RecorderError';

/** In the order in which they are preferred. */
const RECORDER_MIME_TYPES = ['audio/webm;codecs=opus', 'audio/webm', 'audio/mp4'];

/** How much of a recording is handed over at a time. */
const SLICE_MS = 250;

export interface RecordedClip {
  blob: Blob;
  durationMs: number;
}

interface RecorderOptions {
  maxDurationMs: number;
  /** Called once the recording is as long as it may be, just before it stops. */
  onLimit?(): void;
  /** Called when it has ended by itself: the microphone was pulled out, or the platform failed. */
  onBreak?(): void;
  /** Which microphone to use; without an answer, the system's. */
  microphone?(): Promise<string | undefined>;
}

/** Records one clip and lets go of the microphone, however the recording ends. */
export class VoiceRecorder {
  readonly #deps: RecorderDeps;
  readonly #options: RecorderOptions;
  #phase: 'idle' | 'starting' | 'recording' | 'stopping' = 'idle';
  #isCancelled = false;
  #startedAt = 0;
  #handle: RecorderHandle | null = null;
  /** What the recording comes to, whoever asks for it and how often. */
  #clip: Promise<RecordedClip | undefined> = Promise.resolve(undefined);
  #settle: (clip: RecordedClip | undefined) => void = () => {};

  constructor(options: RecorderOptions, deps: RecorderDeps = browserRecorderDeps) {
    this.#options = options;
    this.#deps = deps;
  }

  get elapsedMs(): number {
    return this.#phase === 'recording' ? Date.now() - this.#startedAt : 0;
  }

  /** Fails with a RecorderError. */
  async start(): Promise<void> {
    if (this.#phase !== 'idle') return;
    this.#phase = 'starting';
    this.#isCancelled = false;
    let stream: MediaStream | undefined;
    try {
      stream = await this.#deps.getUserMedia(await this.#options.microphone?.());
      if (this.#isCancelled) {
        stopTracks(stream);
        this.#phase = 'idle';
      } else {
        this.#record(stream);
      }
    } catch (cause) {
      if (stream) stopTracks(stream);
      this.#phase = 'idle';
      throw new RecorderError(recorderErrorCode(cause));
    }
  }

  /** Nothing comes of a recording that was cancelled or held no sound. */
  async stop(): Promise<RecordedClip | undefined> {
    if (this.#phase === 'starting') {
      this.#isCancelled = true;
      return undefined;
    }
    this.#requestStop();
    return this.#clip;
  }

  cancel(): void {
    this.#isCancelled = true;
    this.#requestStop();
  }

  #requestStop() {
    if (this.#phase !== 'recording') return;
    this.#phase = 'stopping';
    this.#handle?.stop();
  }

  #record(stream: MediaStream) {
    const handle = this.#deps.createRecorder(
      stream,
      RECORDER_MIME_TYPES.find(this.#deps.isTypeSupported),
    );
    const slices: Blob[] = [];
    this.#clip = new Promise((resolve) => {
      this.#settle = resolve;
    });
    const finish = () => {
      if (this.#handle !== handle) return;
      const isBroken = this.#phase === 'recording';
      clearTimeout(limit);
      stopTracks(stream);
      this.#handle = null;
      this.#phase = 'idle';
      this.#settle(this.#isCancelled ? undefined : this.#join(slices, handle.mimeType));
      if (isBroken) this.#options.onBreak?.();
    };
    handle.listen({
      data: (slice) => void (slice.size > 0 && slices.push(slice)),
      // What was said until then counts.
      error: finish,
      stop: finish,
    });
    handle.start(SLICE_MS);
    this.#handle = handle;
    this.#startedAt = Date.now();
    const limit = setTimeout(() => {
      this.#options.onLimit?.();
      this.#requestStop();
    }, this.#options.maxDurationMs);
    this.#phase = 'recording';
  }

  #join(slices: Blob[], type: string): RecordedClip | undefined {
    if (slices.length === 0) return undefined;
    const blob = new Blob(slices, { type: type || 'audio/webm' });
    return { blob, durationMs: Math.max(0, Date.now() - this.#startedAt) };
  }
}

function stopTracks(stream: MediaStream) {
  for (const track of stream.getTracks()) track.stop();
}
