import { useState } from 'react';

/** Whether this has been true at any time since the view appeared. */
export function useHasBeen(isNow: boolean): boolean {
  const [wasEver, setWasEver] = useState(isNow);
  if (isNow && !wasEver) setWasEver(true);
  return isNow || wasEver;
}
