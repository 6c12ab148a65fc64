/** The platform's recorder, as far as it is used here. */
export interface RecorderHandle {
  /** Known for sure only when the recording stops, and sometimes empty even then. */
  readonly mimeType: string;
  /** Data comes at least this often. */
  start(sliceMs: number): void;
  stop(): void;
  listen(handlers: RecorderHandlers): void;
}

export interface RecorderHandlers {
  data(slice: Blob): void;
  /** All data has come. */
  stop(): void;
  error(): void;
}

export interface RecorderDeps {
  /** Exactly this microphone, or the system's. */
  getUserMedia(deviceId: string | undefined): Promise<MediaStream>;
  createRecorder(stream: MediaStream, mimeType: string | undefined): RecorderHandle;
  isTypeSupported(mimeType: string): boolean;
}

export const browserRecorderDeps: RecorderDeps = {
  getUserMedia: (deviceId) =>
    navigator.mediaDevices.getUserMedia({
      audio: deviceId === undefined || { deviceId: { exact: deviceId } },
    }),
  createRecorder(stream, mimeType) {
    const recorder = new MediaRecorder(stream, mimeType ? { mimeType } : undefined);
    return {
      get mimeType() {
        return recorder.mimeType;
      },
      start: (sliceMs) => recorder.start(sliceMs),
      stop: () => recorder.stop(),
      listen(handlers) {
        recorder.addEventListener('dataavailable', ({ data }) => handlers.data(data));
        recorder.addEventListener('stop', handlers.stop);
        recorder.addEventListener('error', handlers.error);
      },
    };
  },
  isTypeSupported: (mimeType) =>
    typeof MediaRecorder !== 'undefined' && MediaRecorder.isTypeSupported(mimeType),
};
