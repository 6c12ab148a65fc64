import { useEffect, useRef } from 'react';
import type { useCrew } from '../../live/CrewContext';

const SEAT_LEASE_RENEW_MS = 10_000;

/**
 * Keeps the seat while the person is there, and gives it back when they turn to another
 * bot or leave. Without a `botId` no seat is kept; without an `epoch` there is none.
 */
export function useSeatLease(
  botId: string | null,
  epoch: number | null,
  controlScreen: ReturnType<typeof useCrew>['controlScreen'],
): void {
  useEffect(() => {
    if (botId === null || epoch === null) return undefined;
    const timer = setInterval(() => {
      const isThere = document.visibilityState === 'visible' && document.hasFocus();
      if (isThere) controlScreen(botId, { action: 'renew', epoch });
    }, SEAT_LEASE_RENEW_MS);
    return () => clearInterval(timer);
  }, [botId, epoch, controlScreen]);

  const latestEpoch = useRef(epoch);
  useEffect(
    () => () => {
      const held = latestEpoch.current;
      if (botId !== null && held !== null) controlScreen(botId, { action: 'release', epoch: held });
    },
    [botId, controlScreen],
  );
  // After the release above, which speaks of the epoch before this one.
  useEffect(() => {
    latestEpoch.current = epoch;
  }, [epoch]);
}
