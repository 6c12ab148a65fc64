import type { BotWithSandbox } from '@tovrane/shared/rest';
import { Mic, MicOff, PhoneOff } from 'lucide-react';
import { useEffect, useState } from 'react';
import { IconButton } from '../kit/IconButton';
import { Spinner } from '../kit/Spinner';
import { useStore } from '../store/store';
import type { Translate } from '../text/createTranslation';
import { formatMinutesSeconds } from '../text/formatMinutesSeconds';
import { useT } from '../text/translation';
import type { CallSnapshot } from './call/VoiceCallController';
import { DismissibleFailure } from './DismissibleFailure';
import { useVoice } from './VoiceProvider';

/** Who is on the line, above the place where one could write instead. */
export function CallBar({ bot: { name } }: { bot: BotWithSandbox }) {
  const t = useT();
  const { call } = useVoice();
  const snapshot = useStore(call.snapshot);
  const { phase, speaking, muted, error } = snapshot;
  if (phase === 'idle') {
    if (!error) return null;
    return (
      <div className="mb-2">
        <DismissibleFailure
          text={error}
          dismissLabel={t('call.dismiss')}
          onDismiss={call.dismissError}
        />
      </div>
    );
  }
  const isLive = phase === 'live';
  return (
    <div
      data-call-bar={phase}
      className="mb-2 flex items-center gap-3 rounded-2xl border border-border bg-surface py-2 ps-4 pe-2 text-sm shadow-surface"
    >
      {isLive ? (
        <span
          aria-hidden
          className={`size-2 shrink-0 rounded-full bg-success ${speaking ? 'motion-safe:animate-pulse' : ''}`}
        />
      ) : (
        <Spinner color="current" className="size-3.5 shrink-0 text-muted" />
      )}
      <div className="min-w-0 flex-1">
        <div className="flex min-w-0 items-baseline gap-2">
          <p role="status" className="truncate font-medium">
            {titleOf(phase, name, t)}
          </p>
          {isLive && <CallClock {...snapshot} />}
        </div>
        <p role="status" dir="auto" className="line-clamp-2 text-muted empty:hidden rtl:text-right">
          {detailOf(snapshot, name, t)}
        </p>
      </div>
      <IconButton
        label={t(muted ? 'call.unmute' : 'call.mute')}
        placement="top"
        variant="secondary"
        aria-pressed={muted}
        isDisabled={!isLive}
        className={`rounded-full ${muted ? 'text-danger' : ''}`}
        onPress={() => call.setMuted(!muted)}
      >
        {muted ? <MicOff aria-hidden /> : <Mic aria-hidden />}
      </IconButton>
      <IconButton
        label={t('call.hangUp')}
        placement="top"
        variant="danger"
        isDisabled={phase === 'ending'}
        className="rounded-full"
        onPress={call.hangUp}
      >
        <PhoneOff aria-hidden />
      </IconButton>
    </div>
  );
}

function titleOf(phase: CallSnapshot['phase'], name: string, t: Translate): string {
  if (phase === 'live') return t('call.onCall', { name });
  return phase === 'ending' ? t('call.hangingUp') : t('call.calling', { name });
}

function detailOf(snapshot: CallSnapshot, name: string, t: Translate): string | null {
  const { waitingOnBot, caption, phase } = snapshot;
  if (waitingOnBot) return t('call.working', { name });
  return caption || (phase === 'live' ? t('call.listening') : null);
}

/** How long the call has lasted, and how long it may still last. */
function CallClock({ connectedAt, maxDurationSeconds }: CallSnapshot) {
  const t = useT();
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const clock = setInterval(() => setNow(Date.now()), 500);
    return () => clearInterval(clock);
  }, []);
  const elapsed = connectedAt === null ? 0 : now - connectedAt;
  return (
    <span className="shrink-0 text-xs text-muted tabular-nums">
      {formatMinutesSeconds(elapsed)}
      {maxDurationSeconds !== null &&
        ` · ${t('call.left', { time: formatMinutesSeconds(maxDurationSeconds * 1000 - elapsed) })}`}
    </span>
  );
}
