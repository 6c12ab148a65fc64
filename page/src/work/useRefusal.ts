import { useCallback, useEffect, useState } from 'react';
import { toApiFailure, type ApiFailure } from '../api/apiFailure';
import { useCrew } from '../live/CrewContext';
import { workFailureText } from './model/workFailureText';

/** Long enough to read why something went back to where it was. */
const READING_MS = 10_000;

/** Why the last change of the work was refused. That the server was out of reach ends with that. */
export function useRefusal() {
  const [refusal, setRefusal] = useState<ApiFailure>();
  const { connection } = useCrew();
  const isOver = refusal?.code === 'NETWORK' && connection.status === 'connected';
  useEffect(() => {
    if (!isOver) return undefined;
    const reading = setTimeout(() => setRefusal(undefined), READING_MS);
    return () => clearTimeout(reading);
  }, [isOver]);

  /** Gives whether the change was taken. */
  const attempt = useCallback(async (change: () => Promise<unknown>): Promise<boolean> => {
    setRefusal(undefined);
    try {
      await change();
      return true;
    } catch (error) {
      setRefusal(toApiFailure(error));
      return false;
    }
  }, []);

  return {
    refusal: refusal && workFailureText(refusal),
    attempt,
    dismiss: useCallback(() => setRefusal(undefined), []),
  };
}
