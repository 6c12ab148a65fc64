import { VoiceConversation, type PartialOptions } from '@elevenlabs/client';

/**
 * Their client can't be stopped while it waits for its service, and keeps the microphone open for
 * as long. It gives up when its socket closes, so this reaches for that.
 */
export async function startElevenLabs(
  options: PartialOptions,
  address: string,
  signal: AbortSignal,
) {
  signal.throwIfAborted();
  const { WebSocket } = window;
  window.WebSocket = class extends WebSocket {
    constructor(url: string | URL, protocols?: string | string[]) {
      super(url, protocols);
      if (!String(url).startsWith(address)) return;
      const giveUp = () => {
        this.close();
        // The service may take its time to confirm the end.
        this.dispatchEvent(new CloseEvent('close'));
      };
      if (signal.aborted) queueMicrotask(giveUp);
      else signal.addEventListener('abort', giveUp);
    }
  };
  const ours = window.WebSocket;
  try {
    return await VoiceConversation.startSession(options);
  } finally {
    // Unless another call has begun meanwhile.
    if (window.WebSocket === ours) window.WebSocket = WebSocket;
  }
}
