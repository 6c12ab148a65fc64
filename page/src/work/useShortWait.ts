import { useEffect, useState } from 'react';

const SHORT_WAIT_MS = 1000;

/**
 * Whether what stands below something awaited still waits for it, so as not to jump away later. An
 * answer that takes long, or never comes, must not keep all the rest away.
 */
export function useShortWait(isAwaited: boolean): boolean {
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    if (!isAwaited) return undefined;
    const timer = setTimeout(() => setLong(true), SHORT_WAIT_MS);
    return () => clearTimeout(timer);
  }, [isAwaited]);
  return isAwaited && !isLong;
}
