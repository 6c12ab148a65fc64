/*
 * Plays one voice message, from a recording at hand or from a download. `useVoicePlayer` holds the
 * playing state and supplies the props of the hidden audio element; this component turns them into
 * one button, a progress bar and a time. A press pauses while the message plays and plays
 * otherwise, and is blocked while it loads.
 */
import { ProgressBar } from '@heroui/react';
import { Pause, Play } from 'lucide-react';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useApiClient } from '../../api/ApiClientContext';
import { downloadAttachment } from '../../api/attachments';
import { IconButton } from '../../kit/IconButton';
import { Spinner } from '../../kit/Spinner';
import { formatMinutesSeconds } from '../../text/formatMinutesSeconds';
import type { MessageKey } from '../../text/messages';
import { useT } from '../../text/translation';
import { useVoicePlayer, type VoicePlayer } from './useVoicePlayer';
import './voiceNotes.css';

interface VoiceNotePlayerProps {
  /**
   * Where `durationMs` is null, the player starts from a length of 0.
   */
  attachment: { id: string; durationMs: number | null };
  /** The side of the one who speaks. */
  align: 'start' | 'end';
  /** Plays once by itself, if the person is looking. */
  autoplay?: boolean;
  /** A recording of this page; without it, the orchestrator has it. */
  recording?: Blob;
}

export function VoiceNotePlayer({
  attachment,
  align,
  autoplay = false,
  recording,
}: VoiceNotePlayerProps) {
  const t = useT();
  const client = useApiClient();
  // A recording is handed over as it is, with no request; `signal` only matters for the download.
  const player = useVoicePlayer(
    async (signal) => recording ?? downloadAttachment(client, attachment.id, signal),
    attachment.durationMs ?? 0,
  );
  const { state, positionMs, lengthMs, play, pause, audio } = player;
  // A ref, so that the one offer stays spent across renders and repeated effects, even if
  // `autoplay` goes off and on again.
  const hasOffered = useRef(false);
  // An effect event sees the latest `play` without being a dependency, so the effect below doesn't
  // run again whenever `play` changes.
  const offer = useEffectEvent(() => {
    if (hasOffered.current) return;
    hasOffered.current = true;
    // The offer is already spent here: a page without focus stays silent, and doesn't start when
    // the person comes back.
    if (document.hasFocus()) play();
  });
  useEffect(() => {
    if (autoplay) offer();
  }, [autoplay]);

  const isPlaying = state === 'playing';
  const isLoading = state === 'loading';
  // The position while playing or once begun, else the whole length. Of 10000 ms, a message paused
  // at 3000 shows 3000 and a bar at 30 percent; one at rest at 0 shows 10000. The bar stays at 0
  // while the length is 0, and stops at 100 if the position runs past it.
  const shownMs = isPlaying || positionMs > 0 ? positionMs : lengthMs;
  return (
    <div data-voice-note={align} className="tovrane-voice-note">
      {/* oxlint-disable-next-line jsx-a11y/media-has-caption -- What is said stands in the message. */}
      <audio {...audio} />
      <IconButton
        label={t(PRESS_LABELS[state])}
        placement="top"
        variant="primary"
        isDisabled={isLoading}
        className="shrink-0 rounded-full"
        onPress={isPlaying ? pause : play}
      >
        {isLoading && <Spinner color="current" />}
        {isPlaying && <Pause aria-hidden fill="currentColor" strokeWidth={0} />}
        {!isLoading && !isPlaying && <Play aria-hidden fill="currentColor" strokeWidth={0} />}
      </IconButton>
      <ProgressBar
        size="sm"
        aria-label={t('attachments.voice.progress')}
        value={lengthMs > 0 ? Math.round(Math.min(1, positionMs / lengthMs) * 100) : 0}
        className="w-36 min-w-0 shrink"
      >
        <ProgressBar.Track>
          <ProgressBar.Fill />
        </ProgressBar.Track>
      </ProgressBar>
      <span className="shrink-0 text-xs tabular-nums">
        {state === 'failed' ? t('attachments.voice.cannotPlay') : formatMinutesSeconds(shownMs)}
      </span>
    </div>
  );
}

/**
 * `satisfies` makes a player state without a label a type error. A failed message keeps the label
 * for playing, since a press tries again. Standing below the component is no problem, as it is
 * read only when that renders.
 */
const PRESS_LABELS = {
  loading: 'attachments.voice.loading',
  playing: 'attachments.voice.pause',
  idle: 'attachments.voice.play',
  paused: 'attachments.voice.play',
  failed: 'attachments.voice.play',
} as const satisfies Record<VoicePlayer['state'], MessageKey>;
