import { useCallback, useEffect, useRef } from 'react';
import type { useCrew } from '../../live/CrewContext';

const SEAT_LEASE_RENEW_MS = 10_000;

/** The period of control that a window has claimed, or the one that is about to begin. */
type Claim = number | 'next' | null;

/** A period that follows the claimed one without a gap, as once the bot has ended its step, is claimed too. */
export const claimAfter = (claim: Claim, before: number | null, epoch: number | null): Claim =>
  epoch !== null && claim !== null && (claim === 'next' || claim === before) ? epoch : claim;

/**
 * Keeps the seat while the person is there, and gives it back when they turn to another
 * bot or leave. Without a `botId` no seat is kept; without an `epoch` there is none.
 *
 * The person's other windows hear of the seat as well. Only one that has claimed it, by taking it or
 * by pressing something there, gives it back: a look from another would take it away in mid-word.
 */
export function useSeatLease(
  botId: string | null,
  epoch: number | null,
  controlScreen: ReturnType<typeof useCrew>['controlScreen'],
): () => void {
  useEffect(() => {
    if (botId === null || epoch === null) return undefined;
    const timer = setInterval(() => {
      const isThere = document.visibilityState === 'visible' && document.hasFocus();
      if (isThere) controlScreen(botId, { action: 'renew', epoch });
    }, SEAT_LEASE_RENEW_MS);
    return () => clearInterval(timer);
  }, [botId, epoch, controlScreen]);

  const latestEpoch = useRef(epoch);
  const claimed = useRef<Claim>(null);
  useEffect(
    () => () => {
      const held = latestEpoch.current;
      const isOurs = held !== null && claimed.current === held;
      if (botId !== null && isOurs) controlScreen(botId, { action: 'release', epoch: held });
      claimed.current = null;
    },
    [botId, controlScreen],
  );
  // After the release above, which speaks of the epoch before this one.
  useEffect(() => {
    claimed.current = claimAfter(claimed.current, latestEpoch.current, epoch);
    latestEpoch.current = epoch;
  }, [epoch]);

  return useCallback(() => {
    claimed.current = latestEpoch.current ?? 'next';
  }, []);
}
