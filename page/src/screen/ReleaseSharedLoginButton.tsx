import { Button } from '@heroui/react';
import { useState } from 'react';
import { useCrew } from '../live/CrewContext';
import type { BotRecording } from '../live/recordings';
import { useT } from '../text/translation';
import type { SeatControlView } from './seat/seatControlView';

interface ReleaseSharedLoginButtonProps {
  botId: string;
  seat: SeatControlView;
  recording: BotRecording | undefined;
}

const CAPTURING = new Set<BotRecording['kind']>(['starting', 'recording', 'stopping']);

/** Gives up the login that the bots share, so that another bot can use it. */
export function ReleaseSharedLoginButton({
  botId,
  seat,
  recording,
}: ReleaseSharedLoginButtonProps) {
  const t = useT();
  const { releaseIdentity } = useCrew();
  const [isReleasing, setIsReleasing] = useState(false);
  const [result, setResult] = useState<string | null>(null);
  const isInUse = seat.kind !== 'available' || (recording && CAPTURING.has(recording.kind));

  async function release() {
    setResult(null);
    setIsReleasing(true);
    const released = await releaseIdentity(botId);
    setIsReleasing(false);
    if (released.ok) setResult(t('screen.screenCard.sharedLoginReleasedTheNext'));
    else if (released.failure.code === 'CONFLICT') {
      setResult(t('screen.screenCard.handTheScreenBackStop'));
    } else setResult(released.failure.message);
  }

  return (
    <>
      {result && (
        <span role="status" title={result} className="min-w-0 truncate text-sm text-muted">
          {result}
        </span>
      )}
      <span title={t('screen.screenCard.handControlBackAndStop')} className="shrink-0">
        <Button
          size="sm"
          variant="ghost"
          isDisabled={isInUse}
          isPending={isReleasing}
          onPress={() => void release()}
        >
          {t('screen.screenCard.releaseSharedLogin')}
        </Button>
      </span>
    </>
  );
}
