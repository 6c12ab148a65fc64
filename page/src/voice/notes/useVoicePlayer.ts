import { useEffect, useRef, useState, type AudioHTMLAttributes, type RefCallback } from 'react';
import { isAbortError } from '../../api/apiFailure';
import { useSeen } from '../../kit/Kept';

export interface VoicePlayer {
  state: 'idle' | 'loading' | 'playing' | 'paused' | 'failed';
  positionMs: number;
  lengthMs: number;
  play(): void;
  pause(): void;
  /** For the `<audio>` that it plays through. */
  audio: AudioHTMLAttributes<HTMLAudioElement> & { ref: RefCallback<HTMLAudioElement> };
}

/** Plays a recording that is fetched when it is first played. */
export function useVoicePlayer(
  load: (signal: AbortSignal) => Promise<Blob>,
  storedMs: number,
): VoicePlayer {
  const ref = useRef<HTMLAudioElement>(null);
  const loading = useRef<AbortController>(null);
  const [state, setState] = useState<VoicePlayer['state']>('idle');
  const [positionMs, setPositionMs] = useState(0);
  const [measuredMs, setMeasuredMs] = useState(0);

  useEffect(() => {
    const element = ref.current!;
    return () => {
      loading.current?.abort();
      element.pause();
      if (element.src) URL.revokeObjectURL(element.src);
    };
  }, []);
  useSeen({
    // It could still be heard, and nobody could stop it.
    left() {
      loading.current?.abort();
      ref.current!.pause();
    },
  });

  async function play() {
    const element = ref.current!;
    if (loading.current) return;
    const running = new AbortController();
    try {
      if (!element.src) {
        loading.current = running;
        setState('loading');
        const recording = await load(running.signal);
        if (running.signal.aborted) return setState('idle');
        element.src = URL.createObjectURL(recording);
      }
      await element.play();
    } catch (error) {
      // Also when it was paused before it had begun.
      if (!isAbortError(error)) setState('failed');
      else if (running.signal.aborted) setState('idle');
    } finally {
      loading.current = null;
    }
  }

  const measure = ({ duration }: HTMLAudioElement) => {
    // A recording that was never finished properly has no end.
    if (Number.isFinite(duration) && duration > 0) setMeasuredMs(duration * 1000);
  };
  return {
    state,
    positionMs,
    lengthMs: measuredMs || storedMs,
    play: () => void play(),
    pause: () => ref.current?.pause(),
    audio: {
      // Also while it is hidden, when React takes the element back.
      ref(element) {
        if (element) ref.current = element;
      },
      onPlaying: () => setState('playing'),
      onPause: () => setState('paused'),
      onEnded() {
        setState('idle');
        setPositionMs(0);
      },
      onError: () => setState('failed'),
      onTimeUpdate: ({ currentTarget }) => setPositionMs(currentTarget.currentTime * 1000),
      onDurationChange: ({ currentTarget }) => measure(currentTarget),
    },
  };
}
