import type { VoiceOption } from '@tovrane/shared/rest';
import { createStore } from '../../store/store';

interface PreviewState {
  /** The one voice that is heard, or about to be. */
  current: { voiceId: string; isLoading: boolean } | null;
  hasFailed: boolean;
}

type Player = Pick<HTMLAudioElement, 'src' | 'play' | 'pause' | 'load' | 'removeAttribute'>;

/** Plays the speech provider's samples, one at a time. */
export function createVoicePreview(player: Player, fetchSample: typeof fetch = fetch) {
  const state = createStore<PreviewState>({ current: null, hasFailed: false });
  let preview = new AbortController();
  let sampleUrl: string | null = null;

  function end(hasFailed: boolean) {
    preview.abort();
    player.pause();
    player.removeAttribute('src');
    player.load();
    if (sampleUrl !== null) URL.revokeObjectURL(sampleUrl);
    sampleUrl = null;
    state.set({ current: null, hasFailed });
  }

  const stop = () => {
    if (state.get().current) end(state.get().hasFailed);
  };

  async function play({ id: voiceId, previewUrl }: VoiceOption) {
    if (state.get().current?.voiceId === voiceId) return stop();
    if (!previewUrl) return undefined;
    end(false);
    preview = new AbortController();
    const { signal } = preview;
    state.set({ current: { voiceId, isLoading: true }, hasFailed: false });
    try {
      const answer = await fetchSample(previewUrl, { signal, credentials: 'omit' });
      if (!answer.ok) throw new Error(`The sample could not be fetched: ${answer.status}.`);
      const sample = await answer.blob();
      if (signal.aborted) return undefined;
      // The page may play only what it holds itself, so the sample never plays from its address.
      sampleUrl = URL.createObjectURL(asAudio(sample));
      player.src = sampleUrl;
      await player.play();
      if (!signal.aborted) state.set({ current: { voiceId, isLoading: false }, hasFailed: false });
    } catch {
      if (!signal.aborted) end(true);
    }
    return undefined;
  }

  return {
    state,
    play,
    stop,
    /** The player could not go on. Without a sample it only complains about having none. */
    fail: () => {
      if (sampleUrl !== null) end(true);
    },
  };
}

const asAudio = (sample: Blob) =>
  sample.type.startsWith('audio/') ? sample : new Blob([sample], { type: 'audio/mpeg' });
