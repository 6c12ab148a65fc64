import type { Routine } from '@tovrane/shared/models';
import { useCallback, useEffect, useMemo, useState } from 'react';
import type { ApiClient } from '../api/ApiClient';
import { useApiClient } from '../api/ApiClientContext';
import { toApiFailure } from '../api/apiFailure';
import { runRoutineNow } from '../api/routines';
import type { Loaded } from '../api/useLoaded';
import { pollEvery } from '../store/pollEvery';
import { isUnderWay, routinesOfBot } from './routineList';

const ACTIVE_POLL_MS = 3000;
const IDLE_POLL_MS = 30_000;
/** A run that was asked for shows up within this time. */
const RUN_NOW_MS = 15_000;

interface RoutineAction {
  /** What it keeps busy: a routine, by its id, or the form. */
  key: string;
  send(client: ApiClient): Promise<unknown>;
}

/** One bot's routines, kept fresh, and what can be done with them. */
export function useRoutines(botId: string, { value: list, failure, reload }: Loaded<Routine[]>) {
  const client = useApiClient();
  const [now, setNow] = useState(() => new Date());
  const [runPressedAt, setRunPressedAt] = useState(0);
  const [busyKeys, setBusyKeys] = useState<readonly string[]>([]);
  const [failed, setFailed] = useState<{ action: RoutineAction; message: string } | null>(null);

  const refresh = useCallback(async () => {
    await reload();
    setNow(new Date());
  }, [reload]);

  const routines = useMemo(() => list && routinesOfBot(list, botId), [list, botId]);
  const isActive = routines?.some(isUnderWay) || now.getTime() - runPressedAt < RUN_NOW_MS;
  useEffect(
    () => pollEvery(isActive ? ACTIVE_POLL_MS : IDLE_POLL_MS, refresh),
    [isActive, refresh],
  );

  /** Gives the text of what went wrong, or nothing. */
  async function act(action: RoutineAction): Promise<string | undefined> {
    setBusyKeys((keys) => [...keys, action.key]);
    try {
      await action.send(client);
      setFailed(null);
      await refresh();
      return undefined;
    } catch (error) {
      const { message } = toApiFailure(error);
      setFailed({ action, message });
      return message;
    } finally {
      setBusyKeys((keys) => keys.toSpliced(keys.indexOf(action.key), 1));
    }
  }

  return {
    /** Undefined until they have once arrived. */
    routines,
    /** Why the last load failed. */
    readFailure: failure?.message,
    now,
    busyKeys,
    /** What went wrong with the last action that failed. */
    problem: failed?.message,
    refresh,
    act,
    retry: () => (failed && busyKeys.length === 0 ? act(failed.action) : undefined),
    runNow({ id }: Routine) {
      const pressed = new Date();
      setNow(pressed);
      setRunPressedAt(pressed.getTime());
      return act({ key: id, send: (api) => runRoutineNow(api, id) });
    },
  };
}
